using System.Globalization;

namespace Quorvel.Pinegrove;

public sealed partial class CampPanel
{
    /// <summary>What the shelf of a wide window has to carry side by side: the buttons, and between them what is said about the selected object.</summary>
    public const float WidthOfShelf = 1880;

    /// <summary>What the buttons in one of the corners take there.</summary>
    public const float CornerWidth = 3 * Size + 28;

    private const float Size = 160;

    /// <summary>From here on they stand with some air between them.</summary>
    private const float AiryFrom = 2300;

    public override void Build()
    {
        var shop = Corner("icon-shop", 0, 2, indexAway: 1);
        var talk = Corner("icon-talk", 0, 0);
        TakeThings<UISellButton>(Corner("icon-sell", 1, 2));
        var incoming = Corner("icon-incoming", 1, 1);
        shopButton = shop.Button;
        socialButton = talk.Button;
        incomingItemsButton = incoming.Button;
        itemPreview = Kit.Preview(incoming.Image.SceneObject, Size * 0.6f);
        Kit.ReceiveIcons(itemPreview.SceneObject, "incomingItem");
        NotificationBadgeElement.Mark(talk.Image.SceneObject, Constants.UI.CONVERSATION_UNLOCKED_BADGE_ID, counts: false);

        var find = Corner("icon-unknown", 0, 1);
        findButton = find.Image.SceneObject;
        find.Icon.SceneObject.SetActive(false);
        findButton.Add<GlobalGeneratorButton>(button => button.button = find.Button);
        var storage = Corner("icon-storage", 1, 0);
        storageButton = storage.Image.SceneObject;
        TakeThings<UIObjectStorageButton>(storage);

        var empty = ExplainEmpty(incoming);
        var waiting = Kit.Badge(incoming.Image.SceneObject);
        incoming.Icon.Color = Color.White with { a = 0.45f }; // nothing to fetch: the button rests
        haveObject = () => ShowWaiting(Incoming.Count);
        doesntHaveObject = () => ShowWaiting(0);
        var gift = Kit.Badge(shop.Image.SceneObject);
        dailyBonusReady = () => gift.Object.SetActive(true);
        dailyBonusNotReady = () => gift.Object.SetActive(false);
        SceneObject.Add<UIFeatureLock>(shopLock =>
        {
            shopLock.feature = FeatureLock.Feature.Shop;
            shopLock.OnLocked += () => shopButton.SceneObject.SetActive(false);
            shopLock.OnUnlocked += () => shopButton.SceneObject.SetActive(true);
        });
        SlideIn(new Vector2(0, -600));

        void ShowWaiting(int count)
        {
            incoming.Icon.SceneObject.SetActive(count == 0);
            empty.SetActive(count == 0);
            waiting.Object.SetActive(count > 0);
            waiting.Label.Text = count.ToString(CultureInfo.InvariantCulture);
        }
    }

    /// <summary>The button itself rests while nothing waits, but whoever touches it then learns what it is for.</summary>
    private SceneObject ExplainEmpty(IconButton incoming)
    {
        var owner = incoming.Image.SceneObject;
        var tooltip = ButtonTooltip.Build(owner, new Vector2(330, 104), side: 0); // beside "Undo?"
        var touch = Kit.Box(owner, "Empty");
        touch.Rect.Stretch();
        Kit.TakeTouches(touch.Add<Image>(static image => image.Color = Color.Clear));
        Kit.Pressable(touch, moves: incoming.Icon.SceneObject).Clicked += () =>
        {
            tooltip.Explain("Gifts wait here until you place them");
            OnIncomingItemsClicked(); // counted as well
        };
        return touch;
    }

    /// <summary>The buttons that take objects shine while one is in the hand.</summary>
    private static void TakeThings<T>(IconButton place) where T : DropButton, new()
    {
        place.Image.SceneObject.Add<T>(drop => (drop.button, drop.icon) = (place.Button, place.Icon.SceneObject));
        var shine = Kit.Icon(place.Image.SceneObject, "glow-soft", Size * 1.5f);
        shine.Color = Palette.Glow;
        shine.SceneObject.SiblingIndex = 0;
        shine.SceneObject.SetActive(false);
        shine.SceneObject.Add<PulsatingAnimation>(static pulse =>
        {
            pulse.playOnEnable = true;
            pulse.curve = new Curve((0, 0.9f), (0.4f, 1.15f), (0.8f, 0.9f));
            pulse.cooldownUntilNextAnimation = 1.2f;
        });
        place.Image.SceneObject.Add<DraggingEvent>(held =>
        {
            held.onDraggingAdded = () => shine.SceneObject.SetActive(true);
            held.onDraggingRemoved = () => shine.SceneObject.SetActive(false);
        });
    }

    /// <summary>A button near a lower corner: above what is said about the selected object, or beside it in a wide window.</summary>
    /// <param name="side">0 is left, 1 is right.</param>
    /// <param name="index">Counted from the corner.</param>
    /// <param name="indexAway">The same at a live event, where a button less may stand before it.</param>
    private IconButton Corner(string icon, int side, int index, int? indexAway = null)
    {
        var button = Kit.RoundButton(SceneObject, icon, Size);
        button.Image.Rect.CenterAt(new Vector2(side, 0));
        SceneObject.Add<Arrangement>(screen => screen.Arrange = () =>
        {
            var place = Contexts.game.IsAway ? indexAway ?? index : index;
            var (edge, gap) = !Screen.IsWide ? (12, 12) : Rect.Size.x >= AiryFrom ? (26, 38) : (8, 4);
            button.Image.Rect.AnchoredPosition = new Vector2(
                (edge + Size / 2 + place * (Size + gap)) * (1 - 2 * side),
                Screen.IsWide ? Shelf.LowHeight / 2 - 8 : Shelf.LowHeight + Size / 2 - 20);
        });
        return button;
    }
}
