namespace Quorvel.Pinegrove;

/// <summary>One dot on a villager's card for each task before the next talk.</summary>
public sealed class WayToTalk : Behaviour
{
    private const float DotSize = 26;

    private UITaskEntry card = null!;
    private ListController dots = null!;
    private QuestEntity? shown;

    public static void Build(SceneObject giver)
    {
        var way = Kit.Box(giver, "Way", new Vector2(0, DotSize));
        way.Rect.CenterAt(new Vector2(0, 0), new Vector2(28, 8));
        way.Add<StackLayout>();
        way.Add<FitContent>(static fit => (fit.Horizontal, fit.Vertical) = (true, false));
        var dots = way.Add<ListController>(static list => list.elementTemplate = static dot =>
        {
            dot.Rect.SizeDelta = new Vector2(DotSize, DotSize);
            dot.Add<Image>(static image => image.RaycastTarget = false);
        });
        way.Add<WayToTalk>(view => view.dots = dots);
    }

    protected override void OnAwake() => card = SceneObject.GetInParents<UITaskEntry>()!;

    protected override void OnFrame()
    {
        // A card that leaves keeps its dots.
        if (card.Entity is not { } quest || quest == shown)
            return;
        shown = quest;
        var talk = quest.hasQuestGiver ? Contexts.sharedInstance.quest.FindConversation(quest.questGiver.conversationId)?.conversation : null;
        var count = talk?.requiredTasks.Count ?? 0;
        dots.CreateList<Image>(count, (i, dot) => dot.Sprite = Kit.UiSprite(i < talk!.completedTasks.Count ? "dot-done" : "dot-open"));
        // More of them stand closer together, no wider than the portrait above.
        Transform.LocalScale = Vector3.One * MathF.Min(1, 5f / Math.Max(count, 1));
    }
}
