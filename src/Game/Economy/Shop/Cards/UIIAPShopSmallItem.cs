namespace Quorvel.Pinegrove;

/// <summary>A small product that says how much of what one gets.</summary>
public sealed class UIIAPShopSmallItem : UIIAPShopItem
{
    public Image image = null!;
    public ObjectPreview preview = null!;
    public ListController amountList = null!;

    public override void Build()
    {
        var body = BuildCard(new Vector2(288, 446));
        var glow = Kit.Icon(body, "glow-soft", 250);
        glow.Color = Palette.Glow.WithAlpha(0.45f);
        glow.Rect.At(144, 168);
        title = ShopCard.Text(body, TextLook.Name with { Size = 34 }, new Vector2(22, 10), new Vector2(244, 84), TextAlign.Center);
        (preview, image) = Kit.RecordPicture(body, 156);
        preview.Rect.At(144, 168);
        image.Rect.At(144, 168);
        image.Transform.LocalScale = new Vector3(1.22f, 1.22f, 1); // those of things are a little small for a card
        var amounts = Kit.Box(body, "Amounts", new Vector2(270, 58));
        amounts.Rect.At(144, 284);
        amounts.Add<StackLayout>(static stack => stack.Spacing = 8);
        amountList = amounts.Add<ListController>(static list => list.elementTemplate = UIShopItemInfoEntry.Build);
        AddButton(body, new Vector2(144, 372), new Vector2(252, 98));
    }

    public override void Create(ConfigEntity? config, object? itemData)
    {
        base.Create(config, itemData);
        var content = cfg.GetProductContent();
        amountList.CreateList<UIShopItemInfoEntry>(content.Count, (i, entry) => entry.Set(content.GetAt(i).Key, content.GetAt(i).Value));
    }

    protected override void UpdateContent()
    {
        preview.SceneObject.SetActive(false);
        image.Sprite = cfg.info.image is { Length: > 0 } path ? SpriteManager.GetSprite(path) : null;
        image.SceneObject.SetActive(image.Sprite != null);
        image.Rect.SizeDelta = image.Sprite?.PixelSize ?? default;
        if (image.Sprite != null)
            templateContainer.SetActive(false);
        else
            ShowTemplate();
    }
}
