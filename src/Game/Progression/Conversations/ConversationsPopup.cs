namespace Quorvel.Pinegrove;

/// <summary>Everybody who has something to say, now or once their tasks are done.</summary>
public sealed class ConversationsPopup : Popup, IAnyConversationListener, IAnyConversationRemovedListener
{
    private const float HeadRise = 60;

    private readonly List<SceneObject> heads = [];
    private SceneObject nobody = null!;

    public ListController list = null!;

    private static QuestContext Quests => Contexts.sharedInstance.quest;

    public override void Build()
    {
        var size = new Vector2(1046, 1176);
        var frame = Frame("Villagers", size);
        foreach (var (i, (name, face)) in new[] { ("bram", 330), ("tansy", 340), ("pip", 330) }.Index())
        {
            var head = Kit.Icon(SceneObject, Resources.LoadSprite($"actors@{name}_portrait"), face, "Head");
            head.Rect.AnchoredPosition = new Vector2((i - 1) * 278, size.y / 2 + 126);
            head.SceneObject.SiblingIndex = frame.Panel.SceneObject.SiblingIndex;
            heads.Add(head.SceneObject);
        }
        list = Kit.List(frame.Content, spacing: 18).Content!.SceneObject.Add<ListController>(static list => list.elementTemplate = UIConversationListEntry.Build);
        nobody = Kit.Text(frame.Content, TextLook.Body, "All quiet. Somebody will come by.").SceneObject;
    }

    public void OnAnyConversation(QuestEntity entity, List<string> requiredTasks, List<string> completedTasks) => UpdateList();

    public void OnAnyConversationRemoved(QuestEntity entity) => UpdateList();

    protected override void OnPropertiesSet() => UpdateList();

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Quests, this);
        foreach (var (i, head) in heads.Index())
        {
            Tween.CancelAll(head, complete: true);
            var rest = head.Rect.AnchoredPosition;
            head.Rect.AnchoredPosition = rest - new Vector2(0, HeadRise * 3);
            Tween.MoveAnchored(head, rest, 0.25f).Ease(Easing.Functions.BackEaseOut).Delay(0.12f + i * 0.05f);
        }
    }

    private void UpdateList()
    {
        var talks = Quests.GetGroup(QuestMatcher.Conversation).GetEntities();
        list.CreateList<UIConversationListEntry>(talks.Length, (i, row) => row.Set(talks[i]));
        nobody.SetActive(talks.Length == 0);
    }
}
