namespace Quorvel.Pinegrove;

/// <summary>Asks before an object is opened by a tap or a double tap.</summary>
public sealed class ChestOpeningPopupProperties : PopupProperties
{
    public required GameEntity entity;
    public bool isDoubleTap;
}

/// <summary>Shows what may be inside an object, and opens it.</summary>
public sealed class ChestOpeningPopup : Popup<ChestOpeningPopupProperties>
{
    public ObjectPreview preview = null!;
    public ListController list = null!;
    public Button openButton = null!;
    public Label openText = null!;

    private GameEntity Entity => Properties!.entity;

    public override void Build()
    {
        var frame = Frame("Open it?", new Vector2(940, 1060));
        var slot = Kit.Slot(frame.Content, 230);
        slot.Rect.PlaceAt(new Vector2(0.5f, 1), slot.Rect.SizeDelta);
        preview = Kit.Preview(slot.SceneObject, 190);
        Kit.TextAt(frame.Content, TextLook.Name, new Vector2(0, 125), new Vector2(700, 60)).Text = "What may be inside";
        var content = Kit.Box(frame.Content, "Inside", new Vector2(800, 300));
        content.Rect.AnchoredPosition = new Vector2(0, -70);
        content.Add<GridLayout>(static grid => (grid.CellSize, grid.Spacing, grid.Columns, grid.Align) =
            (Vector2.One * UIChestObjectEntry.Size, Vector2.One * 14, 6, TextAlign.Upper));
        list = content.Add<ListController>(static list => list.elementTemplate = UIChestObjectEntry.Build);
        (openButton, openText) = Kit.FootButton(frame, ButtonColor.Orange);
    }

    protected override void OnInitialized() => openButton.Clicked += OnOpenButtonClicked;

    protected override void OnPropertiesSet()
    {
        if (Entity is not { IsEnabled: true, hasId: true })
            return;
        preview.SetObjectId(Entity.id.value);
        var tap = ConfigManager.GetConfigEntity(Entity)!.tapActionConfig;
        var content = ActionExtensions.GetActionContent(Properties!.isDoubleTap ? tap.doubleTapAction : tap.tapAction);
        list.CreateList<UIChestObjectEntry>(content.Count, (i, entry) => entry.Set(content.GetAt(i).Key));
        openText.Text = string.IsNullOrEmpty(tap.tapCostCurrency) ? "Open" : Constants.UI.SpriteTags.FormatCurrency(tap.tapCostCurrency, tap.tapCost);
    }

    private void OnOpenButtonClicked()
    {
        if (Entity is not { IsEnabled: true, hasId: true })
            return;
        var tap = ConfigManager.GetConfigEntity(Entity)!.tapActionConfig;
        if (string.IsNullOrEmpty(tap.tapCostCurrency) || GameServices.Wallet.CanPayOrShop(tap.tapCostCurrency, tap.tapCost))
        {
            Entity.ReplaceExecuteTapAction(Properties!.isDoubleTap);
            Close();
        }
        AnalyticsUtils.SendUIEvent("open", nameof(ChestOpeningPopup));
    }
}
