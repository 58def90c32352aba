namespace Quorvel.Pinegrove;

public sealed partial class UITaskEntry
{
    private const float PortraitSize = 148;
    private const float DotSize = 26;

    /// <summary>The slots on a card, and the free space between them.</summary>
    private const float SlotSize = 97;
    private const float SlotGap = 5;

    /// <summary>Only the wishes change, and the villager hops for joy as soon as the reward has flown off.</summary>
    private static readonly AnimationClip[] CardChanges =
    [
        new AnimationClip(Yielding, 0.1f).MoveX("Container", (0, 0)).MoveY("Container", (0, 0)).Scale("Wishes", (0, 1), (0.1f, 0.2f)),
        new AnimationClip(Renewing, 0.4f).MoveX("Container", (0, 0)).MoveY("Container", (0, 0)).Scale("Wishes", (0, 0.2f), (0.1f, 1.08f), (0.16f, 1))
            .MoveY("Villager", (0, 0), (0.12f, 0), (0.21f, 17), (0.31f, 0), (0.35f, 4), (0.4f, 0)),
    ];

    /// <summary>A card with the villager at its left edge, who leads to all villagers. It is as wide as its wishes.</summary>
    public static void BuildCard(SceneObject entry)
    {
        var (content, card) = Paper(entry, Frame.Card with { Scale = 1.1f }, left: 22);
        var line = Kit.ReadyLine(card.SceneObject);
        line.Add<LayoutElement>(static element => element.Ignore = true);
        var giver = Kit.Box(card.SceneObject, "Giver", new Vector2(115, PortraitSize));
        var face = Kit.Portrait(giver, null, PortraitSize);
        var frame = face.Rect.Parent!.Parent!.SceneObject;
        frame.Name = "Villager";
        frame.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(28, 0));
        frame.Need<Image>().RaycastTarget = true;
        frame.Need<Image>().RaycastFilter = static point => point.Length() < PortraitSize / 2;
        Kit.Pressable(frame).Clicked += static () => UIManager.Instance!.ShowPopup(UIIDs.Popups.CONVERSATIONS);
        var way = Kit.Box(giver, "Way", new Vector2(0, DotSize));
        way.Rect.CenterAt(new Vector2(0, 0), new Vector2(28, 8));
        way.Add<StackLayout>();
        FitWidth(way);
        var dots = way.Add<ListController>(static list => list.elementTemplate = static dot =>
        {
            dot.Rect.SizeDelta = new Vector2(DotSize, DotSize);
            dot.Add<Image>(static image => image.RaycastTarget = false);
        });

        BuildTask(entry, content, card, Wishes(card.SceneObject, SlotSize, SlotGap), before: 22, TasksPanel.Width, CardChanges, task =>
        {
            task.taskGiverImage = face;
            task.taskGiver = giver;
            task.way = dots;
            task.onReady = () => line.SetActive(true);
            task.onProgressing = () => line.SetActive(false);
        });
    }

    /// <summary>A note for a small wish. Its writer's head looks over it, and says why when asked.</summary>
    public static void BuildWish(SceneObject entry)
    {
        var (content, note) = Paper(entry, Frame.OrderNote with { Scale = 0.9f }, left: 8);
        note.Color = Palette.Extra;
        var head = Kit.Box(note.SceneObject, "Writer", new Vector2(76, PortraitSize));
        head.Add<Image>(static area => area.Color = Color.Clear);
        var picture = Kit.Icon(head, (Sprite?)null, 112, "Head");
        picture.Rect.CenterAt(new Vector2(0.5f, 0.5f), new Vector2(-9, 4));
        // The button leaves it this corner.
        var reward = Kit.Text(head, TextLook.Outlined(30), align: TextAlign.Left);
        reward.Rect.PlaceAt(Vector2.Zero, new Vector2(80, 44), new Vector2(-10, 8));
        var pin = Kit.Icon(note.SceneObject, "pin", 44);
        pin.Rect.CenterAt(new Vector2(0.6f, 1), new Vector2(0, -2));
        pin.SceneObject.Add<LayoutElement>(static element => element.Ignore = true);
        var ask = Kit.Pressable(head, moves: picture.SceneObject);

        BuildTask(entry, content, note, Wishes(note.SceneObject, SlotSize, SlotGap), before: 8, leastInColumn: 0, [], task =>
        {
            task.writer = picture;
            task.pay = reward;
            task.onReady = () => (Frame.ReadyOrderNote with { Scale = 0.9f }).ApplyTo(note);
            task.onProgressing = () => (Frame.OrderNote with { Scale = 0.9f }).ApplyTo(note);
            ask.Clicked += task.Say;
        });
    }

    /// <summary>A note that hangs on the board of orders, with what every order pays.</summary>
    /// <param name="reward">The text for it.</param>
    public static void BuildNote(SceneObject entry, string reward)
    {
        var size = new Vector2(424, 392);
        entry.Rect.SizeDelta = size;
        // It hangs from its pin.
        var note = Kit.Framed(entry, Frame.OrderNote, size, "Note");
        note.SceneObject.Add<CanvasGroup>();
        note.Rect.PlaceAt(new Vector2(0.5f, 1), size);
        var list = Wishes(note.SceneObject, 156, 24, hasRivals: true);
        list.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -150));
        var pay = Kit.TextAt(note.SceneObject, new TextLook(36, Palette.Title), new Vector2(0, -94), new Vector2(360, 60));
        pay.Text = reward;
        Kit.Icon(note.SceneObject, "pin", 66).Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -8));
        var give = UIGiveButton.Build(note.SceneObject);
        give.SceneObject.Need<Settling>().rest = 1; // the next order hangs where the last one was
        entry.Add<UITaskEntry>(task =>
        {
            task.container = note.SceneObject;
            task.requirementList = list;
            task.givenList = Given(list.SceneObject, 156);
            task.give = give;
            task.onReady = () => Frame.ReadyOrderNote.ApplyTo(note);
            task.onProgressing = () => Frame.OrderNote.ApplyTo(note);
            task.onAllThere = () => give.ShowAll(new Vector2(264, 108), new Vector2(0, 12));
            task.onPartThere = () => give.ShowPart(task.CountPart(), new Vector2(280, 84), new Vector2(0, 12));
        });
    }

    /// <summary>The container of an entry in the list of tasks, and the paper in it, which grows with what stands on it.</summary>
    private static (SceneObject Content, Image Paper) Paper(SceneObject entry, Frame frame, float left)
    {
        var content = Kit.Box(entry, "Container");
        content.Rect.Stretch();
        var paper = Kit.Framed(content, frame, new Vector2(250, Height));
        paper.Rect.PlaceAt(new Vector2(0, 1), paper.Rect.SizeDelta, new Vector2(left, 0));
        paper.SceneObject.Add<StackLayout>(static stack => stack.Padding = new Padding(Left: 19, Bottom: 12, Right: 19, Top: 0));
        FitWidth(paper.SceneObject);
        return (content, paper);
    }

    private static void BuildTask(SceneObject entry, SceneObject content, Image paper, ListController wishes, float before, float leastInColumn, AnimationClip[] changes, Action<UITaskEntry> fill)
    {
        var give = UIGiveButton.Build(wishes.SceneObject);
        var anim = Glide(entry, changes);
        var width = wishes.SceneObject.Add<LayoutElement>();
        content.Add<InviteWhileCarrying>();
        var built = entry.Add<UITaskEntry>(task =>
        {
            task.container = content;
            task.anim = anim;
            task.paper = paper;
            task.widthOfWishes = width;
            task.requirementList = wishes;
            task.givenList = Given(wishes.SceneObject, SlotSize);
            task.give = give;
            // It hangs over the lower edge of the card, and no farther than that to the sides.
            task.onAllThere = () => give.ShowAll(new Vector2(MathF.Min(task.asked.Length * (SlotSize + SlotGap) + 36, 196), 74), new Vector2(0, -16));
            task.onPartThere = () =>
            {
                give.ShowPart(task.CountPart(), new Vector2(task.asked.Length > 1 ? 196 : 168, 54), new Vector2(0, -28));
                foreach (var row in task.Rows)
                    row.PlaceNumber(isAboveButton: true);
            };
            fill(task);
        });
        built.FitTo(paper.Rect, before, leastInColumn);
    }

    private static ListController Wishes(SceneObject parent, float size, float spacing, bool hasRivals = false)
    {
        var list = Kit.Box(parent, "Wishes", new Vector2(size, size));
        list.Add<StackLayout>(stack => stack.Spacing = spacing);
        FitWidth(list);
        return list.Add<ListController>(controller => controller.elementTemplate = row =>
        {
            UITaskRequirementEntry.Template(size)(row);
            if (hasRivals)
                row.Need<UITaskRequirementEntry>().BuildRival();
        });
    }

    /// <summary>What has been handed over stands between the other wishes, paler than they are.</summary>
    private static ListController Given(SceneObject wishes, float size) => wishes.Add<ListController>(controller => controller.elementTemplate = row =>
    {
        UITaskRequirementEntry.Template(size)(row);
        row.Need<UITaskRequirementEntry>().preview.SceneObject.Add<CanvasGroup>(static group => group.Alpha = 0.4f);
    });

    private static void FitWidth(SceneObject row) => row.Add<FitContent>(static fit =>
    {
        fit.Horizontal = true;
        fit.Vertical = false;
    });

    /// <summary>The paper becomes as wide as that of the next wishes, or goes with the last ones.</summary>
    protected override void YieldTo(UIVillagerEntry next, float seconds)
    {
        onProgressing?.Invoke();
        if (next is UITaskEntry task)
            Tween.Value(requirementList.Rect.Size.x, task.requirementList.Rect.Size.x, seconds, width => widthOfWishes!.Preferred = new Vector2(width, -1), paper!.SceneObject);
        else
            Tween.Alpha(paper!, 0, seconds);
    }

    private void ResetPaper()
    {
        if (paper != null)
            Tween.CancelAll(paper.SceneObject);
        widthOfWishes?.Preferred = -Vector2.One;
        paper?.Alpha = 1;
    }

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
