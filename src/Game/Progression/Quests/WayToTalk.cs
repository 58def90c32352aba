namespace Quorvel.Pinegrove;

/// <summary>One dot below a villager's face for each task before the next talk.</summary>
public sealed class WayToTalk : Behaviour, UIMultiListController.IUIListElement
{
    private const float DotSize = 26;

    /// <summary>More of them stand closer together, no wider than the portrait above.</summary>
    private const float MostInFullSize = 5;

    private ListController dots = null!;

    public override void Build()
    {
        Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 4));
        SceneObject.Add<StackLayout>();
        SceneObject.Add<FitContent>(static fit => fit.Horizontal = true);
        dots = SceneObject.Add<ListController>(static list => list.elementTemplate = static dot =>
        {
            dot.Rect.SizeDelta = new Vector2(DotSize, DotSize);
            dot.Add<Image>(static image => image.RaycastTarget = false);
        });
    }

    public void Showed()
    {
        var quest = SceneObject.GetInParents<UITaskEntry>()!.Entity!;
        var talk = quest.hasQuestGiver ? quest.Context.FindConversation(quest.questGiver.conversationId)?.conversation : null;
        var count = talk?.requiredTasks.Count ?? 0;
        dots.CreateList<Image>(count, (i, dot) => dot.Sprite = Kit.UiSprite(i < talk!.completedTasks.Count ? "dot-done" : "dot-open"));
        Transform.LocalScale = Vector3.One * MathF.Min(1, MostInFullSize / Math.Max(count, 1));
    }
}
