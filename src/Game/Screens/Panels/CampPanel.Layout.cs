namespace Quorvel.Pinegrove;

public sealed partial class CampPanel
{
    private const float Size = 160;

    public static void Build(SceneObject screen)
    {
        var shop = Corner(screen, "icon-shop", 0, 0);
        var talk = Corner(screen, "icon-talk", 0, 1);
        var storage = Corner(screen, "icon-storage", 1, 0);
        var incoming = Corner(screen, "icon-incoming", 1, 1);
        var preview = Kit.Preview(incoming.Image.SceneObject, Size * 0.6f);
        Kit.ReceiveIcons(preview.SceneObject, "incomingItem");
        var gift = Kit.Badge(shop.Image.SceneObject);
        Kit.NotificationBadge(talk.Image.SceneObject, Constants.UI.CONVERSATION_UNLOCKED_BADGE_ID);

        Kit.SlideIn(screen, new Vector2(0, -600));
        screen.Add<CampPanel>(panel =>
        {
            (panel.shopButton, panel.socialButton, panel.incomingItemsButton) = (shop.Button, talk.Button, incoming.Button);
            (panel.itemPreview, panel.storageButton) = (preview, storage.Image.SceneObject);
            panel.haveObject = () => incoming.Icon.SceneObject.SetActive(false);
            panel.doesntHaveObject = () => incoming.Icon.SceneObject.SetActive(true);
            panel.dailyBonusReady = () => gift.Object.SetActive(true);
            panel.dailyBonusNotReady = () => gift.Object.SetActive(false);
        });
    }
}
