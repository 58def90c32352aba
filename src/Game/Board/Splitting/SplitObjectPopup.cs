namespace Quorvel.Pinegrove;

/// <summary>Names the object to split by its unique id.</summary>
public sealed class SplitObjectPopupProperties : PopupProperties
{
    public required string objectUid;
}

/// <summary>Shows what splitting an object gives and costs, and asks whether to do it.</summary>
public sealed class SplitObjectPopup : Popup<SplitObjectPopupProperties>
{
    private const float PreviewSize = 190;

    public Button splitButton = null!;
    public Button cancelButton = null!;
    public ObjectPreview currentPreview = null!;
    public ObjectPreview splitPreview1 = null!;
    public ObjectPreview splitPreview2 = null!;
    public Label costText = null!;

    private GameEntity? Entity => Contexts.game.GetEntityWithUniqueId(Shown.objectUid);

    public override void Build()
    {
        var frame = Frame("Split", new Vector2(940, 640));
        frame.StandOnFoot(); // no thing of the board lies below its price
        var objects = Row(frame.Content, "Objects", 0.66f, 18);
        currentPreview = Preview(objects);
        Kit.Icon(objects, "icon-next", 74);
        splitPreview1 = Preview(objects);
        splitPreview2 = Preview(objects);
        var buttons = Row(frame.Content, "Buttons", 0.16f, 40);
        (splitButton, costText) = Kit.Button(buttons, ButtonColor.Orange, "", new Vector2(320, 130), "Split");
        splitButton.SceneObject.Add<ButtonRest>();
        // Below the hand that has asked for this window.
        cancelButton = Kit.Button(buttons, ButtonColor.Blue, "Cancel", new Vector2(320, 130), "Cancel").Button;
        cancelButton.SceneObject.Add<ButtonRest>(static rest => (rest.whenShown, rest.mostPresses) = (ButtonRest.Next, 1));
    }

    protected override void OnInitialized()
    {
        splitButton.Clicked += OnSplitButtonClicked;
        cancelButton.Clicked += Close;
    }

    protected override void OnBeforeAppear()
    {
        if (Entity is not { } entity || !entity.IsSplittable())
            return;
        var record = ConfigManager.GetConfigEntity(entity)!;
        currentPreview.SetObjectId(record.id.value);
        splitPreview1.SetObjectId(record.splitResultConfig.splitObjectId);
        splitPreview2.SetObjectId(record.splitResultConfig.splitObjectId);
        costText.Text = Constants.UI.SpriteTags.FormatCurrency(record.splitConfig.splitCostCurrency, record.splitConfig.splitCostAmount);
    }

    private void OnSplitButtonClicked()
    {
        if (Entity is not { } entity || ConfigManager.GetConfigEntity(entity) is not { hasSplitConfig: true, splitConfig: var price })
            return;
        if (!GameServices.Wallet.CanPayOrShop(price.splitCostCurrency, price.splitCostAmount))
            return;
        entity.isSplitCommand = true;
        Close();
    }

    private static SceneObject Row(SceneObject parent, string name, float height, float spacing)
    {
        var row = Kit.Box(parent, name);
        row.Rect.AnchorMin = new Vector2(0, height);
        row.Rect.AnchorMax = new Vector2(1, height);
        row.Add<StackLayout>(stack => stack.Spacing = spacing);
        return row;
    }

    private static ObjectPreview Preview(SceneObject row)
    {
        var preview = Kit.Box(Kit.Slot(row, PreviewSize).SceneObject, "Preview", Vector2.One * (PreviewSize * 0.8f));
        return preview.Add<ObjectPreview>();
    }
}
