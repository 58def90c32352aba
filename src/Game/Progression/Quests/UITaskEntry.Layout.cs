namespace Quorvel.Pinegrove;

public sealed partial class UITaskEntry
{
    private const float CardHeight = 152;
    private const float PortraitSize = 148;

    /// <summary>A card in the column of tasks, with the villager at its left edge. It is as wide as its wishes.</summary>
    public static void BuildCard(SceneObject entry)
    {
        var content = Kit.Box(entry, "Container");
        content.Rect.Stretch();
        content.Rect.AnchorMax = new Vector2(0.64f, 1); // what is handed over flies to the middle of it
        var card = Kit.Framed(content, Frame.Card with { Scale = 1.1f }, new Vector2(250, CardHeight));
        card.Rect.PlaceAt(new Vector2(0, 1), card.Rect.SizeDelta, new Vector2(22, 0));
        card.SceneObject.Add<StackLayout>(static stack => stack.Padding = new Padding(Left: 19, Bottom: 12, Right: 19, Top: 0));
        card.SceneObject.Add<FitContent>(static fit =>
        {
            fit.Horizontal = true;
            fit.Vertical = false;
        });

        var line = Kit.ReadyLine(card.SceneObject);
        line.Add<LayoutElement>(static element => element.Ignore = true);
        var giver = Kit.Box(card.SceneObject, "Giver", new Vector2(115, PortraitSize));
        var face = Kit.Portrait(giver, null, PortraitSize);
        var frame = face.Rect.Parent!.Parent!.SceneObject;
        frame.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(28, 0));
        var list = Wishes(card.SceneObject, 97, 5);
        var give = GiveButton(list.SceneObject, new Vector2(216, 86), Frame.GreenButton with { Scale = 1.05f });
        give.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, -46));

        var press = Kit.Pressable(card.SceneObject);
        entry.Add<UITaskEntry>(task =>
        {
            task.container = content;
            task.anim = Glide(entry);
            task.taskGiverImage = face;
            task.taskGiver = giver;
            task.showButton = press;
            task.requirementList = list;
            task.onReady = () => Show(true);
            task.onProgressing = () => Show(false);
            task.onBecameReady = () => task.Celebrate(give);
        });

        void Show(bool isReady)
        {
            line.SetActive(isReady);
            give.SetActive(isReady);
            entry.Rect.SizeDelta = new Vector2(TasksPanel.Width, isReady ? CardHeight + 58 : CardHeight);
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
        var give = GiveButton(note.SceneObject, new Vector2(264, 108), Frame.GreenButton);
        give.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 12));

        var press = Kit.Pressable(note.SceneObject);
        entry.Add<UITaskEntry>(task =>
        {
            task.container = note.SceneObject;
            task.showButton = press;
            task.requirementList = list;
            task.onReady = () => Show(true);
            task.onProgressing = () => Show(false);
            task.onBecameReady = () => task.Celebrate(give);
        });

        void Show(bool isReady)
        {
            (isReady ? Frame.ReadyOrderNote : Frame.OrderNote).ApplyTo(note);
            give.SetActive(isReady);
        }
    }

    private static ListController Wishes(SceneObject parent, float size, float spacing)
    {
        var list = Kit.Box(parent, "Wishes", new Vector2(size, size));
        list.Add<StackLayout>(stack => stack.Spacing = spacing);
        list.Add<FitContent>(static fit =>
        {
            fit.Horizontal = true;
            fit.Vertical = false;
        });
        return list.Add<ListController>(controller => controller.elementTemplate = UITaskRequirementEntry.Template(size));
    }

    /// <summary>Part of what is pressed anyway; it says what the press will do.</summary>
    private static SceneObject GiveButton(SceneObject parent, Vector2 size, Frame frame)
    {
        var image = Kit.Framed(parent, frame, size, "Give");
        image.SceneObject.Add<LayoutElement>(static element => element.Ignore = true);
        var label = Kit.Text(image.SceneObject, TextLook.ButtonText, "Give");
        label.Rect.Stretch(left: 20, bottom: size.y * 0.16f, right: 20, top: size.y * 0.06f);
        Kit.Breathe(image.SceneObject);
        return image.SceneObject;
    }

    private void Celebrate(SceneObject give)
    {
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.DAILY_QUEST_REQUIREMENTSMET);
        foreach (var (i, row) in requirementList.GetElements().Index())
            row.Need<UITaskRequirementEntry>().PopTick(i * 0.06f);
        Tween.CancelAll(give, complete: true);
        var rest = give.Rect.AnchoredPosition;
        Tween.Value(60, 0, 0.18f, height => give.Rect.AnchoredPosition = rest + new Vector2(0, height), give).Ease(Easing.Functions.BackEaseOut);
    }
}
