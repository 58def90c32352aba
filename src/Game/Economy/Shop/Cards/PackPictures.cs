namespace Quorvel.Pinegrove;

/// <summary>The drawings on the large cards of the shop. They show what the product's record says that one gets.</summary>
internal static class PackPictures
{
    private const float SlotSize = 116;

    public static void Register()
    {
        Templates.Register("Prefabs/Packs/starter_pack", static card => BuildBasket(card, "starter_pack", "gem_2"), inCanvas: true);
        Templates.Register("Prefabs/Packs/harvest_pack", static card => BuildBasket(card, "harvest_pack", "coin_3"), inCanvas: true);
        Templates.Register("Prefabs/Packs/keepers_week", BuildWeek, inCanvas: true);
    }

    private static void BuildBasket(SceneObject card, string product, string front)
    {
        card.Rect.SizeDelta = new Vector2(900, 350);
        Rays(card, 330, 176, 162);
        Place(Kit.Icon(card, "basket-back", 272), 176, 162);
        var chests = ConfigManager.GetConfigEntity(product)!.GetProductContent().Keys
            .Where(static id => ConfigManager.GetConfigEntity(id) is { hasObjectConfig: true }).Take(2).Reverse().ToArray();
        for (var i = 0; i < chests.Length; i++)
            Place(Kit.Icon(card, Kit.ObjectSprite(chests[i]), 116), 128 + 92 * i, 142);
        Place(Kit.Icon(card, Kit.ObjectSprite(front), 84), 176, 178);
        Place(Kit.Icon(card, "basket-front", 272), 176, 162);
        Slots(card, product, 418, 146, 128);
    }

    private static void BuildWeek(SceneObject card)
    {
        card.Rect.SizeDelta = new Vector2(900, 236);
        Rays(card, 250, 132, 112);
        Place(Kit.Icon(card, "week-board", 196), 132, 108);
        Slots(card, Constants.Shop.VIP_BOOST, 322, 140, 140);
    }

    private static void Slots(SceneObject card, string product, float x, float y, float step)
    {
        var record = ConfigManager.GetConfigEntity(product)!;
        foreach (var (id, amount) in record.GetProductContent())
            Slot(ConfigManager.GetConfigEntity(id)!.info.image, $"{amount}");
        foreach (var action in record.shopProductConfig.rewardActions ?? [])
        {
            if (ConfigManager.GetConfigEntity(action) is { hasActionConfig: true, actionConfig.deserializedActionData: AddEnergyBooster booster })
                Slot("ui@icon-energy-boost", $"{booster.seconds / 60:0} min");
        }

        void Slot(string? picture, string amount)
        {
            var slot = Kit.Slot(card, SlotSize);
            slot.RaycastTarget = false;
            Place(slot, x, y);
            Kit.Icon(slot.SceneObject, SpriteManager.GetSprite(picture), SlotSize * 0.72f).Rect.AnchoredPosition = new Vector2(0, 10);
            var text = Kit.Text(slot.SceneObject, TextLook.Outlined(32), amount);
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
