namespace Quorvel.Pinegrove;

/// <summary>The drawings on the cards of packs. They show what the product's record says that one gets.</summary>
internal static class PackPictures
{
    private const float SlotSize = 116;

    public static void Register()
    {
        RecordView.Register("Prefabs/Packs/basket", BuildBasket);
        RecordView.Register("Prefabs/Packs/board", BuildBoard);
    }

    /// <summary>For the large card: a basket with some of the things that one gets, and the product's own picture in front.</summary>
    private static void BuildBasket(SceneObject card, ConfigEntity product)
    {
        card.Rect.SizeDelta = new Vector2(900, 350);
        Rays(card, 330, 176, 162);
        Place(Kit.Icon(card, "basket-back", 272), 176, 162);
        var chests = product.GetProductContent().Keys
            .Where(static id => ConfigManager.GetConfigEntity(id) is { hasObjectConfig: true }).Take(2).Reverse().ToArray();
        for (var i = 0; i < chests.Length; i++)
            Place(Kit.Icon(card, Kit.ObjectSprite(chests[i]), 116), 128 + 92 * i, 142);
        Place(Kit.Icon(card, SpriteManager.GetSprite(product.info.image), 84), 176, 178);
        Place(Kit.Icon(card, "basket-front", 272), 176, 162);
        Slots(card, product, 418, 146, 128);
    }

    /// <summary>For the slim card: the product's own picture.</summary>
    private static void BuildBoard(SceneObject card, ConfigEntity product)
    {
        card.Rect.SizeDelta = new Vector2(900, 236);
        Rays(card, 250, 132, 112);
        Place(Kit.Icon(card, SpriteManager.GetSprite(product.info.image), 196), 132, 108);
        Slots(card, product, 300, 140, 124);
    }

    private static void Slots(SceneObject card, ConfigEntity product, float x, float y, float step)
    {
        foreach (var (id, amount) in product.GetProductContent())
        {
            var record = ConfigManager.GetConfigEntity(id)!;
            var slot = Kit.Slot(card, SlotSize);
            slot.RaycastTarget = false;
            Place(slot, x, y);
            Kit.Icon(slot.SceneObject, SpriteManager.GetSprite(record.info.image), SlotSize * 0.72f).Rect.AnchoredPosition = new Vector2(0, 10);
            // There is one chest in a pack. What one wants to know of it is how long it stays locked.
            var text = Kit.Text(slot.SceneObject, TextLook.Outlined(32), record.hasTimedChestConfig
                ? $"{Constants.UI.SpriteTags.GetRichText("ui@icon-clock")}{UIUtils.FormatTimeRounded(record.timedChestConfig.unlockTime)}"
                : $"{amount}");
            text.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(SlotSize + 6, 40), new Vector2(0, 1));
            x += step;
        }
    }

    private static void Rays(SceneObject card, float size, float x, float y)
    {
        var rays = Kit.Icon(card, "ray-burst", size);
        rays.Color = Palette.Glow.WithAlpha(0.5f);
        Place(rays, x, y);
    }

    private static void Place(Image part, float x, float y) => part.Rect.At(x, y);
}
