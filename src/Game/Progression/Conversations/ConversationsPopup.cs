namespace Quorvel.Pinegrove;

/// <summary>Everybody who has something to say, now or once their tasks are done.</summary>
public sealed class ConversationsPopup : Popup, IAnyConversationListener, IAnyConversationRemovedListener, IAnyConversationUnlockedListener
{
    private const float RowHeight = 240;
    private const float FrameHeight = 216;
    private const int MostRows = 4;
    private const int MostHeads = 3;

    /// <summary>The heads look over the upper edge, so the panel stands lower.</summary>
    private const float Lower = 110;

    private const float HeadRoom = 230;
    private const float HeadRise = 180;

    private readonly List<Image> heads = [];
    private SceneObject nobody = null!;
    private RectTransform panel = null!;

    /// <summary>The panel with the heads, which all have to fit into the window.</summary>
    private RectTransform whole = null!;

    public ListController list = null!;

    public override void Build()
    {
        var frame = Frame("Villagers", new Vector2(1046, FrameHeight + MostRows * RowHeight));
        panel = frame.Panel.Rect;
        panel.AnchoredPosition = new Vector2(0, -Lower);
        whole = Kit.Box(SceneObject, "Whole").Rect;
        SceneObject.Need<WideWindowScale>().Body = whole;
        var row = Kit.Box(SceneObject, "Heads");
        row.SiblingIndex = panel.SceneObject.SiblingIndex;
        for (var i = 0; i < MostHeads; i++)
        {
            heads.Add(Kit.Icon(row, (Sprite?)null, 335, "Head"));
            heads[i].RaycastTarget = true;
        }
        list = Lists.Column(frame.Content, spacing: 18).Content!.SceneObject.Add<ListController>(static list => list.elementTemplate = UIConversationListEntry.Build);
        nobody = Kit.Text(frame.Content, TextLook.Body, "All quiet. Somebody will come by.").SceneObject;
    }

    public void OnAnyConversation(QuestEntity entity, List<string> requiredTasks, List<string> completedTasks) => UpdateList();

    public void OnAnyConversationRemoved(QuestEntity entity) => UpdateList();

    public void OnAnyConversationUnlocked(QuestEntity entity) => UpdateList();

    /// <summary>Analytics hear nothing of it.</summary>
    protected override void OnCloseButtonClicked() => Close();

    protected override void OnPropertiesSet() => UpdateList();

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Contexts.quest, this);
        foreach (var (i, head) in heads.Select(static head => head.SceneObject).Index())
        {
            var rest = head.Rect.AnchoredPosition;
            head.Rect.AnchoredPosition = rest - new Vector2(0, HeadRise);
            Tween.MoveAnchored(head, rest, 0.25f).Ease(Easing.Functions.BackEaseOut).Delay(0.12f + i * 0.05f);
        }
    }

    private void UpdateList()
    {
        var talks = Contexts.quest.GetGroup(QuestMatcher.Conversation).GetEntities();
        list.CreateList<UIConversationListEntry>(talks.Length, (i, row) => row.Set(talks[i]));
        nobody.SetActive(talks.Length == 0);

        var height = FrameHeight + Math.Clamp(talks.Length, 1, MostRows) * RowHeight;
        panel.SizeDelta = new Vector2(panel.SizeDelta.x, height);
        whole.SizeDelta = new Vector2(panel.SizeDelta.x, height + HeadRoom);
        heads[0].SceneObject.Parent!.Rect.AnchoredPosition = new Vector2(0, height / 2 - Lower);
        ShowHeads([.. talks.Select(static talk => ConfigManager.GetConfigEntity(talk.id.value)!.conversationConfig.actorId).Distinct().Take(MostHeads)]);
    }

    /// <summary>Only those look over the edge who stand in the list.</summary>
    private void ShowHeads(string[] villagers)
    {
        foreach (var (i, head) in heads.Index())
        {
            Tween.CancelAll(head.SceneObject);
            head.SceneObject.SetActive(i < villagers.Length);
            if (i >= villagers.Length)
                continue;
            head.Sprite = ActorData.GetActorData(villagers[i]).sprite;
            head.Rect.AnchoredPosition = new Vector2((i - (villagers.Length - 1) / 2f) * 278, 126);
        }
    }
}
