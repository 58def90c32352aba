namespace Quorvel.Pinegrove;

public sealed partial class UITaskEntry
{
    private const float PortraitSize = 148;

    /// <summary>The slots on a card, and the free space between them.</summary>
    private const float SlotSize = 97;
    private const float SlotGap = 5;

    /// <summary>A card with the villager at its left edge, who leads to all villagers. It is as wide as its wishes.</summary>
    public static void BuildCard(SceneObject entry)
    {
        var content = Kit.Box(entry, "Container");
        content.Rect.Stretch();
        var card = Kit.Framed(content, Frame.Card with { Scale = 1.1f }, new Vector2(250, Height));
        card.Rect.PlaceAt(new Vector2(0, 1), card.Rect.SizeDelta, new Vector2(22, 0));
        card.SceneObject.Add<StackLayout>(static stack => stack.Padding = new Padding(Left: 19, Bottom: 12, Right: 19, Top: 0));
        FitWidth(card.SceneObject);

        var line = Kit.ReadyLine(card.SceneObject);
        line.Add<LayoutElement>(static element => element.Ignore = true);
        var giver = Kit.Box(card.SceneObject, "Giver", new Vector2(115, PortraitSize));
        var face = Kit.Portrait(giver, null, PortraitSize);
        var frame = face.Rect.Parent!.Parent!.SceneObject;
        frame.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(28, 0));
        frame.Need<Image>().RaycastTarget = true;
        frame.Need<Image>().RaycastFilter = static point => point.Length() < PortraitSize / 2;
        Kit.Pressable(frame).Clicked += static () => UIManager.Instance!.ShowPopup(UIIDs.Popups.CONVERSATIONS);
        WayToTalk.Build(giver);
        var list = Wishes(card.SceneObject, SlotSize, SlotGap, rise: 0.1f);
        var give = UIGiveButton.Build(list.SceneObject);
        var anim = Glide(entry, hasButton: true);
        var built = entry.Add<UITaskEntry>(task =>
        {
            task.container = content;
            task.anim = anim;
            task.taskGiverImage = face;
            task.taskGiver = giver;
            task.requirementList = list;
            task.give = give;
            task.onReady = () => Show(true);
            task.onProgressing = () => Show(false);
        });
        built.FitTo(card.Rect, before: 22);

        // It hangs over the lower edge of the card.
        void Show(bool isReady)
        {
            line.SetActive(isReady);
            give.Show(isReady, isReady ? new Vector2(134, 74) : new Vector2(104, 50), new Vector2(0, isReady ? -16 : -30));
        }
    }

    /// <summary>A note that hangs on the board of orders, with what every order pays.</summary>
    /// <param name="reward">The text for it.</param>
    public static void BuildNote(SceneObject entry, string reward)
    {
        var size = new Vector2(424, 392);
        entry.Rect.SizeDelta = size;
        // It hangs from its pin.
        var note = Kit.Framed(entry, Frame.OrderNote, size, "Note");
        note.Rect.PlaceAt(new Vector2(0.5f, 1), size);
        var list = Wishes(note.SceneObject, 156, 24);
        list.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -150));
        var pay = Kit.TextAt(note.SceneObject, new TextLook(36, Palette.Title), new Vector2(0, -94), new Vector2(360, 60));
        pay.Text = reward;
        Kit.Icon(note.SceneObject, "pin", 66).Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -8));
        var give = UIGiveButton.Build(note.SceneObject);
        var hand = give.SceneObject.Parent!;
        entry.Add<UITaskEntry>(task =>
        {
            task.container = note.SceneObject;
            task.requirementList = list;
            task.give = give;
            task.onReady = () =>
            {
                Frame.ReadyOrderNote.ApplyTo(note);
                give.Show(true, new Vector2(264, 108), new Vector2(0, 12));
                // The next order hangs where the last one was, maybe below a finger that still taps.
                hand.SetActive(false);
                Tween.DelayedCall(hand, 0.45f, () => hand.SetActive(true));
            };
            task.onProgressing = () =>
            {
                Frame.OrderNote.ApplyTo(note);
                give.Show(false, new Vector2(150, 70), new Vector2(0, 14));
                Tween.CancelAll(hand);
                hand.SetActive(true);
            };
        });
    }

    private static ListController Wishes(SceneObject parent, float size, float spacing, float rise = -0.16f)
    {
        var list = Kit.Box(parent, "Wishes", new Vector2(size, size));
        list.Add<StackLayout>(stack => stack.Spacing = spacing);
        FitWidth(list);
        return list.Add<ListController>(controller => controller.elementTemplate = UITaskRequirementEntry.Template(size, rise));
    }

    private static void FitWidth(SceneObject row) => row.Add<FitContent>(static fit => (fit.Horizontal, fit.Vertical) = (true, false));

    private void Celebrate()
    {
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.DAILY_QUEST_REQUIREMENTSMET);
        foreach (var (i, row) in requirementList.GetElements().Index())
            row.Need<UITaskRequirementEntry>().PopTick(i * 0.06f);
        var button = give.SceneObject;
        Tween.CancelAll(button, complete: true);
        var rest = button.Rect.AnchoredPosition;
        Tween.Value(60, 0, 0.18f, height => button.Rect.AnchoredPosition = rest + new Vector2(0, height), button).Ease(Easing.Functions.BackEaseOut);
    }
}
