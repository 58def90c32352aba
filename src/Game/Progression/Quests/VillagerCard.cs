namespace Quorvel.Pinegrove;

/// <summary>
/// What somebody of the camp wishes for, with the face at the left edge, which leads to all villagers. Small wishes that lead to no talk
/// are written on yellow paper and say that they are extras; their writers tell why they wish it.
/// </summary>
public sealed class VillagerCard : UITaskEntry
{
    private const float PortraitSize = 144;

    /// <summary>The portrait stands out of the paper on its left. Behind it is the room for the wishes.</summary>
    private const float PaperLeft = 22, RoomLeft = 120, RoomRight = 16;

    private const float SlotSize = 92, SlotGap = 4;

    /// <summary>Most villagers want one or two kinds of things, and their cards are alike.</summary>
    private const int LeastSlots = 2;

    private Image paper = null!;
    private SceneObject portrait = null!;

    /// <summary>Where others have the way to their talk.</summary>
    private SceneObject extra = null!;
    private Image writer = null!;
    private RectTransform room = null!;

    /// <summary>Of the cards of most villagers.</summary>
    public static float UsualWidth => WidthFor(LeastSlots);

    public override float Width => WidthFor(Math.Max(requirementList.GetElements().Count, LeastSlots));

    public override void Build()
    {
        container = Kit.Box(SceneObject, "Container");
        container.Rect.Stretch();
        paper = Kit.Framed(container, Frame.Card with { Scale = 1.1f }, default);
        paper.Rect.Stretch(left: PaperLeft);
        var line = Kit.ReadyLine(paper.SceneObject);
        (var frame, taskGiverImage) = Kit.Portrait(paper.SceneObject, PortraitSize);
        frame.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(PortraitSize / 2 - PaperLeft, 4));
        Kit.TakeTouches(frame);
        portrait = frame.SceneObject;
        Kit.Pressable(portrait).Clicked += Explain;
        Kit.Box(portrait, "Way").Add<WayToTalk>();
        var ribbon = Kit.Ribbon(portrait, "Extra", 350).Ribbon;
        ribbon.RaycastTarget = false;
        ribbon.Transform.LocalScale = new Vector3(0.42f, 0.42f, 1);
        ribbon.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 8));
        extra = ribbon.SceneObject;

        room = Kit.Box(paper.SceneObject, "Room").Rect;
        room.Stretch(left: RoomLeft, right: RoomRight);
        requirementList = Wishes(room.SceneObject, SlotSize, SlotGap);
        requirementList.Rect.PlaceAt(new Vector2(0.5f, 1), default, new Vector2(0, -10));
        give = UIGiveButton.Build(room.SceneObject, new Vector2(160, 74));
        anim = Animate(SceneObject);
        writer = Kit.Icon(taskGiverImage.SceneObject.Parent!, (Sprite?)null, PortraitSize * 0.7f, "Writer");
        onReady = () => line.SetActive(true);
        onProgressing = () => line.SetActive(false);
    }

    private static float WidthFor(int slots) => PaperLeft + RoomLeft + slots * (SlotSize + SlotGap) - SlotGap + RoomRight;

    protected override void OnAwake()
    {
        base.OnAwake();
        room.Resized += Fit;
        requirementList.Rect.Resized += Fit;
    }

    protected override void ShowLook(QuestEntity quest)
    {
        var writerId = actorId == null && quest.hasId ? ConfigManager.GetConfigEntity(quest.id.value)?.questConfig.writer : null;
        writer.SceneObject.SetActive(writerId != null);
        if (writerId != null)
            writer.Sprite = ActorData.GetActorData(writerId).sprite;
        portrait.SetActive((actorId ?? writerId) != null);
        extra.SetActive(!quest.campQuest.isMainQuest);
        paper.Color = quest.campQuest.isMainQuest ? Color.White : Palette.Extra;
    }

    private void Explain()
    {
        if (!writer.SceneObject.ActiveSelf || Entity is not { } wish)
            UIManager.Instance!.ShowPopup(UIIDs.Popups.CONVERSATIONS);
        else if (ConfigManager.GetConfigEntity(wish.id.value)!.info.description is { } words)
            FloatingTextManager.Instance.Answer(words, Rect.AreaOnScreen.Center);
    }

    /// <summary>More wishes than the card has room for stand closer together.</summary>
    private void Fit() => requirementList.Transform.LocalScale = Vector3.One * MathF.Min(1, room.Size.x / MathF.Max(requirementList.Rect.Size.x, 1));
}
