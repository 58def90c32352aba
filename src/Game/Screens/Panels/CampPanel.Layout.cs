using System.Globalization;

namespace Quorvel.Pinegrove;

public sealed partial class CampPanel
{
    private const float Size = 160;

    public static void Build(SceneObject screen)
    {
        var shop = Corner(screen, "icon-shop", 0, 0);
        var talk = Corner(screen, "icon-talk", 0, 1);
        var find = Corner(screen, "icon-unknown", 0, 2);
        var sell = Corner(screen, "icon-sell", 1, 2);
        var storage = Corner(screen, "icon-storage", 1, 0);
        var incoming = Corner(screen, "icon-incoming", 1, 1);
        var preview = Kit.Preview(incoming.Image.SceneObject, Size * 0.6f);
        Kit.ReceiveIcons(preview.SceneObject, "incomingItem");
        var waiting = Kit.Badge(incoming.Image.SceneObject);
        var gift = Kit.Badge(shop.Image.SceneObject);
        Kit.NotificationBadge(talk.Image.SceneObject, Constants.UI.CONVERSATION_UNLOCKED_BADGE_ID);

        GlobalGeneratorButton.Build(find);
        UISellButton.Build(sell);
        UIObjectStorageButton.Build(storage);

        Kit.SlideIn(screen, new Vector2(0, -600));
        screen.Add<CampPanel>(panel =>
        {
            (panel.shopButton, panel.socialButton, panel.incomingItemsButton) = (shop.Button, talk.Button, incoming.Button);
            (panel.itemPreview, panel.storageButton) = (preview, storage.Image.SceneObject);
            panel.haveObject = () => ShowWaiting(Incoming.Count);
            panel.doesntHaveObject = () => ShowWaiting(0);
            panel.dailyBonusReady = () => gift.Object.SetActive(true);
            panel.dailyBonusNotReady = () => gift.Object.SetActive(false);
        });

        void ShowWaiting(int count)
        {
            incoming.Icon.SceneObject.SetActive(count == 0);
            waiting.Object.SetActive(count > 0);
            waiting.Label.Text = count.ToString(CultureInfo.InvariantCulture);
        }
    }

    /// <summary>A button near a lower corner: above the shelf, or on it where the window is wide enough.</summary>
    /// <param name="side">0 is left, 1 is right.</param>
    /// <param name="index">Counted from the corner.</param>
    private static IconButton Corner(SceneObject screen, string icon, int side, int index)
    {
        var button = Kit.RoundButton(screen, icon, Size);
        var x = (12 + Size / 2 + index * (Size + 12)) * (1 - 2 * side);
        button.Image.Rect.CenterAt(new Vector2(side, 0));
        button.Image.SceneObject.Add<PlaceByWidth>(place =>
        {
            place.Narrow = new Vector2(x, SelectedObjectPanel.ShelfHeight + Size / 2 + 4);
            place.Wide = new Vector2(x * 1.15f, SelectedObjectPanel.ShelfHeight / 2 - 8);
        });
        return button;
    }
}
