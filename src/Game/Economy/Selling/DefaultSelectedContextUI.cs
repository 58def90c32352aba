namespace Quorvel.Pinegrove;

/// <summary>A bubble with the name of an object and, when somebody pays for it, a button to sell it.</summary>
public sealed class DefaultSelectedContextUI : ContextUIObject
{
    public const string Path = "Prefabs/ContextUI/DefaultSelectedContextUI";

    public Label nameText = null!;
    public Button sellButton = null!;
    public Label sellText = null!;

    public override void Build()
    {
        var frame = Kit.Framed(SceneObject, Frame.Speech, new Vector2(300, 96));
        frame.Rect.AnchoredPosition = new Vector2(0, 130);
        nameText = Kit.Text(frame.SceneObject, TextLook.SmallName);
        nameText.Rect.Stretch(left: 20, bottom: 14, right: 20, top: 8);
        var sell = Kit.Button(SceneObject, ButtonColor.Orange, "", new Vector2(230, 96));
        sell.Image.Rect.AnchoredPosition = new Vector2(0, -130);
        (sellButton, sellText) = sell;
    }

    protected override void OnAwake() => sellButton.Clicked += () =>
    {
        if (gameEntity.Context.selectedCampObjectEntity is { } selected)
            selected.isSellObject = true;
    };

    protected override void OnShow()
    {
        var record = ConfigManager.GetConfigEntity(gameEntity)!;
        nameText.SceneObject.Parent!.SetActive(record.hasInfo);
        if (record.hasInfo)
            nameText.Text = record.info.name;
        var price = SellCampObjectSystem.GetPrice(gameEntity);
        sellButton.SceneObject.SetActive(price != null);
        if (price is var (currency, amount))
            sellText.Text = "Sell " + Constants.UI.SpriteTags.FormatCurrency(currency, amount);
    }
}
