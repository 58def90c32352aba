using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>One thing that a product holds, and how many of it.</summary>
public sealed class UIShopItemInfoEntry : Behaviour
{
    private const float Height = 58;

    public Image background = null!;
    public Image image = null!;
    public ObjectPreview preview = null!;
    public Label amountText = null!;
    public RectTransform rectTransform = null!;
    public float minWidth = 96;
    public float characterWidth = 30;
    public Sprite gemSprite = null!;
    public Sprite coinSprite = null!;

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(96, Height);
        background = SceneObject.Add<Image>(static ground => (ground.Kind, ground.RaycastTarget) = (ImageKind.Sliced, false));
        (preview, image) = Kit.RecordPicture(SceneObject, 50);
        preview.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(34, 1));
        image.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(34, 1));
        amountText = Kit.Text(SceneObject, TextLook.Name with { Size = 36 });
        amountText.Rect.Stretch(left: 60, bottom: 2, right: 14);
        rectTransform = Rect;
        characterWidth = 22;
        gemSprite = Kit.UiSprite("tag-gem");
        coinSprite = Kit.UiSprite("tag-coin");
    }

    public void Set(string id, double amount)
    {
        background.Sprite = id == Constants.Currencies.GEM ? gemSprite : coinSprite;
        var record = ConfigManager.GetConfigEntity(id);
        image.Sprite = record is { hasCurrencyConfig: true } ? SpriteManager.GetSprite(record.info.image) : null;
        image.SceneObject.SetActive(image.Sprite != null);
        preview.SceneObject.SetActive(record is { hasCurrencyConfig: false, hasObjectConfig: true });
        if (preview.SceneObject.ActiveSelf)
            preview.SetObjectId(id);
        amountText.Text = Math.Truncate(amount).ToString(CultureInfo.InvariantCulture);
        rectTransform.SizeDelta = new Vector2(minWidth + characterWidth * amountText.Text.Length, rectTransform.SizeDelta.y);
    }
}
