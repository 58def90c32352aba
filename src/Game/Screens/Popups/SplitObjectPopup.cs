namespace Quorvel.Pinegrove;

public sealed class SplitObjectPopupProperties : PopupProperties
{
    public string objectUid = "";
}

/// Asks whether an object shall become two of the step before, for a price.
public sealed class SplitObjectPopup : Popup<SplitObjectPopupProperties>
{
    public Button splitButton = null!;
    public Button cancelButton = null!;
    public ObjectPreview currentPreview = null!;
    public ObjectPreview splitPreview1 = null!;
    public ObjectPreview splitPreview2 = null!;
    public Label costText = null!;

    private GameEntity? Object => Contexts.sharedInstance.game.GetEntityWithUniqueId(Properties?.objectUid ?? "");

    public static void Build(SceneObject screen)
    {
        var frame = Kit.PopupScreen(screen, "Split", new Vector2(900, 780));
        var pictures = Kit.Box(frame.Content, "Pictures");
        pictures.Rect.Stretch(bottom: 190, top: 20);
        pictures.Add<StackLayout>(static stack => stack.Spacing = 20);
        var current = Picture(pictures, 230);
        Kit.Icon(pictures, "icon-next", 84);
        var (first, second) = (Picture(pictures, 180), Picture(pictures, 180));
        var cancel = Kit.Button(frame.Content, ButtonColor.Blue, "Keep it", new Vector2(330, 140));
        cancel.Image.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(-180, 84));
        var split = Kit.Button(frame.Content, ButtonColor.Orange, "", new Vector2(330, 140));
        split.Image.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(180, 84));

        screen.Add<SplitObjectPopup>(popup =>
        {
            popup.darkenBackground = true;
            popup.closeButton = frame.Close;
            (popup.splitButton, popup.costText, popup.cancelButton) = (split.Button, split.Label, cancel.Button);
            (popup.currentPreview, popup.splitPreview1, popup.splitPreview2) = (current, first, second);
        });
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        splitButton.Clicked += OnSplitButtonClicked;
        cancelButton.Clicked += Close;
    }

    protected override void OnBeforeAppear()
    {
        if (Object is not { } entity || !entity.IsSplittable())
            return;
        var record = ConfigManager.GetConfigEntity(entity)!;
        currentPreview.SetObjectId(entity.id.value);
        splitPreview1.SetObjectId(record.splitResultConfig.splitObjectId);
        splitPreview2.SetObjectId(record.splitResultConfig.splitObjectId);
        costText.Text = Constants.UI.SpriteTags.FormatCurrency(record.splitConfig.splitCostCurrency, record.splitConfig.splitCostAmount);
    }

    private void OnSplitButtonClicked()
    {
        if (Object is not { } entity || ConfigManager.GetConfigEntity(entity) is not { hasSplitConfig: true, splitConfig: var price })
            return;
        if (!GameServices.Wallet.CanAfford(price.splitCostCurrency, price.splitCostAmount))
        {
            UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
            return;
        }
        entity.isSplitCommand = true;
        Close();
    }

    private static ObjectPreview Picture(SceneObject row, float size) => Kit.Preview(Kit.Slot(row, size).SceneObject, size * 0.82f);
}
