namespace Quorvel.Pinegrove;

/// <summary>The places of the storage, and the next one to buy.</summary>
public sealed class ObjectStoragePopup : Popup, IAnyInObjectStorageRemovedListener, IObjectStorageSizeListener
{
    private const int Columns = 4;
    private const int Rows = 3;
    private const float Gap = 20;

    /// <summary>Places that can still be bought show faintly.</summary>
    private const float UnownedAlpha = 0.35f;

    private readonly Dictionary<string, SceneObject> entries = [];
    private Label hint = null!;

    public UIMultiListController list = null!;
    public Button buyButton = null!;
    public Label buyText = null!;

    /// <summary>The side of the board, where objects fly that are taken out.</summary>
    public SceneObject boardTarget = null!;

    public override void Build()
    {
        const float width = Columns * (UIObjectStorageEntry.Size + Gap) - Gap;
        const float height = Rows * (UIObjectStorageEntry.Size + Gap) - Gap;
        var frame = Frame("Backpack", new Vector2(width + 150, height + 300));
        var later = Grid("Later");
        for (var i = 0; i < Columns * Rows; i++)
            Kit.Slot(later, UIObjectStorageEntry.Size).Alpha = UnownedAlpha;
        var places = Grid("Places");
        list = places.Add<UIMultiListController>(static list => list.templates = [UIObjectStorageEntry.Build]);
        hint = Kit.Text(frame.Content, TextLook.Body, name: "Hint");
        hint.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(width, 90));
        (buyButton, buyText) = Kit.Button(places, ButtonColor.Blue, "", Vector2.One * UIObjectStorageEntry.Size, "Buy");
        buyText.FontSize = 38;
        buyText.Rect.Stretch(left: 8, bottom: 28, right: 8, top: 50);
        Kit.TextAt(buyButton.SceneObject, TextLook.ButtonText with { Size = 36 }, new Vector2(0, 56), new Vector2(150, 44)).Text = "Buy";
        buyButton.SceneObject.Add<ButtonRest>();
        // The backpack wears the same sign when the next place can be paid.
        Kit.TakeTouches(Kit.Icon(buyButton.SceneObject, "icon-plus", 48)).Rect.CenterAt(Vector2.One, new Vector2(-12, -12));
        boardTarget = Kit.Box(SceneObject, "BoardTarget");
        boardTarget.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 420));

        SceneObject Grid(string name)
        {
            var grid = Kit.Box(frame.Content, name, new Vector2(width, height));
            grid.Rect.PlaceAt(new Vector2(0.5f, 1), grid.Rect.SizeDelta);
            grid.Add<GridLayout>(static grid =>
            {
                grid.CellSize = Vector2.One * UIObjectStorageEntry.Size;
                grid.Spacing = Vector2.One * Gap;
                grid.Columns = Columns;
                grid.Align = TextAlign.UpperLeft;
            });
            return grid;
        }
    }

    public void OnAnyInObjectStorageRemoved(GameEntity entity)
    {
        if (!entity.hasUniqueId || !entries.Remove(entity.uniqueId.id, out var entry))
            return;
        list.RemoveElement(entry);
        AddEntry(null);
        UpdateTexts();
    }

    public void OnObjectStorageSize(PlayerEntity entity, int size)
    {
        for (var i = list.Length; i < size; i++)
            AddEntry(null);
        UpdateTexts();
    }

    protected override void OnInitialized() => buyButton.Clicked += Buy;

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Contexts.game, this);
        Subscriptions.ListenAll(Player, this);
        list.ClearList();
        entries.Clear();
        foreach (var entity in Contexts.game.GetGroup(GameMatcher.InObjectStorage).GetEntities())
            AddEntry(entity.uniqueId.id);
        OnObjectStorageSize(Player, Player.objectStorageSize.size);
        AnalyticsUtils.SendUIEvent("open", nameof(ObjectStoragePopup));
    }

    private void AddEntry(string? uid) => list.AddElement<UIObjectStorageEntry>(entry =>
    {
        entry.Create(uid, boardTarget);
        if (uid != null)
            entries[uid] = entry.SceneObject;
    });

    private void UpdateTexts()
    {
        hint.Text = entries.Count == 0 ? "Drag things from the camp onto the backpack." : "Tap a thing to put it back into the camp.";
        var (amount, currency) = ObjectStorageExtensions.GetNextStorageSpaceCost();
        buyButton.SceneObject.SetActive(false);
        if (string.IsNullOrEmpty(currency))
            return;
        buyButton.SceneObject.SetActive(true); // it comes anew with each price, which nobody buys by a double click
        hint.Text += "\nThe blue button adds a pocket.";
        buyButton.SceneObject.SetAsLastSibling();
        buyText.Text = $"{Constants.UI.SpriteTags.GetCurrencyRichText(currency)}\n{amount}";
    }

    private void Buy()
    {
        var (amount, currency) = ObjectStorageExtensions.GetNextStorageSpaceCost();
        if (!string.IsNullOrEmpty(currency) && GameServices.Wallet.CanPayOrShop(currency, amount))
            Player.isBuyObjectStorageSlot = true;
    }
}
