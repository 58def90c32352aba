namespace Quorvel.Pinegrove;

/// <summary>A task: what is asked for, how much of it is there, and a way to hand it over.</summary>
public abstract class UITaskEntry : UIVillagerEntry, IObjectConsumeQuestTrackingListener, IActiveCollectQuestAnimationsListener,
    IActiveCollectQuestAnimationsRemovedListener, IObjectConsumeQuestListener, IPointerClick
{
    /// <summary>Seconds that a thing and the eyes behind it need to its cell.</summary>
    private const float LookTime = 0.4f;

    private readonly Subscriptions subscriptions = new();

    /// <summary>The villager whose talk the task leads to.</summary>
    public Image? taskGiverImage;
    public UIGiveButton give = null!;
    public ListController requirementList = null!;
    public Action? onReady;
    public Action? onProgressing;

    public QuestEntity? Entity { get; private set; }

    public Button showButton => give.Button;

    /// <summary>All that is wanted is there.</summary>
    public bool IsReady { get; private set; }

    private IEnumerable<UITaskRequirementEntry> Rows => requirementList.GetElements().Select(static row => row.Need<UITaskRequirementEntry>());

    public void Set(QuestEntity questEntity, bool animate)
    {
        subscriptions.Clear();
        Entity = questEntity;
        IsReady = false;
        onProgressing?.Invoke();
        actorId = questEntity.FindGiver();
        taskGiverImage?.SceneObject.SetActive(actorId != null);
        if (actorId != null)
            taskGiverImage?.Sprite = ActorData.GetActorData(actorId).sprite;
        ShowLook(questEntity);

        var objects = questEntity.objectConsumeQuest.objects;
        requirementList.CreateList<UITaskRequirementEntry>(objects.Count, (i, row) =>
        {
            var (id, requirement) = objects.GetAt(i);
            row.Set(id, requirement, questEntity.CountAtHand(id));
        });
        UpdateState();
        subscriptions.ListenAll(questEntity, this);
        Appear(animate);
    }

    /// <param name="onComplete">Called when it is gone.</param>
    public void Hide(Action onComplete)
    {
        Forget();
        Leave(onComplete);
    }

    /// <summary>What is dropped here goes back. If it is wanted, the way to give it is shown when all eyes have followed it home.</summary>
    public void TurnDown(GameEntity thing)
    {
        if (Rows.Any(row => row.ID == thing.id.value))
            Tween.DelayedCall(SceneObject, LookTime, PointOut);
    }

    /// <summary>Pressed beside its buttons.</summary>
    public void OnPointerClick(PointerEvent pointer) => PointOut();

    /// <summary>Shows what hands things over, or what is still missing.</summary>
    private void PointOut()
    {
        if (Rows.Any(static row => row.Current > 0))
            give.PointOut();
        else
            AskForMissing();
    }

    public override void Pooled()
    {
        base.Pooled();
        Forget();
    }

    public void OnObjectConsumeQuestTracking(QuestEntity entity, OrderedDictionary<string, List<GameEntity>> collectedObjects) => UpdateRequirements(entity);

    /// <summary>While things fly here, the button has done what it can.</summary>
    public void OnActiveCollectQuestAnimations(QuestEntity entity, Vector2 position, List<ActiveCollectAnimation> waitingAnimations)
    {
        give.Rest.For(float.PositiveInfinity);
        UpdateRequirements(entity);
    }

    public void OnActiveCollectQuestAnimationsRemoved(QuestEntity entity)
    {
        if (!entity.hasCollectQuest)
            give.Rest.For(0);
        UpdateRequirements(entity);
    }

    public void OnObjectConsumeQuest(QuestEntity entity, OrderedDictionary<string, int> objects) => UpdateRequirements(entity);

    protected override void Enter()
    {
        base.Enter();
        give.Rest.For(ButtonRest.Next); // many still tap there for the last one
    }

    protected override void OnAwake() => showButton.Clicked += OnShowButtonClicked;

    /// <summary>Shows what belongs to this quest besides its wishes.</summary>
    protected virtual void ShowLook(QuestEntity quest) { }

    /// <summary>A row of wishes that is as wide as they are.</summary>
    protected static ListController Wishes(SceneObject parent, float size, float spacing)
    {
        var list = Kit.Box(parent, "Wishes");
        list.Add<StackLayout>(stack => stack.Spacing = spacing);
        list.Add<FitContent>(static fit => fit.Horizontal = true);
        return list.Add<ListController>(controller => controller.elementTemplate = place => place.Add<UITaskRequirementEntry>(row => row.size = size));
    }

    private void Forget()
    {
        subscriptions.Clear();
        Entity = null;
    }

    /// <summary>Hands over what there is, also when something is still missing.</summary>
    private void OnShowButtonClicked()
    {
        if (Entity is { IsEnabled: true, hasCollectQuestWithAnimation: false })
            Entity.AddCollectQuestWithAnimation(container.Transform.Position);
        AskForMissing();
        AnalyticsUtils.SendUIEvent("show", nameof(UITaskEntry));
    }

    private void AskForMissing()
    {
        foreach (var row in Rows)
            row.Ask();
    }

    private void UpdateRequirements(QuestEntity quest)
    {
        var flying = quest.hasActiveCollectQuestAnimations ? quest.activeCollectQuestAnimations.waitingAnimations : [];
        for (var i = requirementList.GetElements().Count - 1; i >= 0; i--)
        {
            var row = requirementList[i].Need<UITaskRequirementEntry>();
            // What is on its way counts on both sides until it lands.
            var onTheWay = flying.Count(flight => flight.objectId == row.ID);
            var requirement = quest.objectConsumeQuest.objects.GetValueOrDefault(row.ID) + onTheWay;
            if (requirement == 0)
                requirementList.RemoveElement(row.SceneObject);
            row.UpdateProgression(requirement, quest.CountAtHand(row.ID) + onTheWay);
        }
        if (UpdateState() && IsReady && HasRoom)
            Celebrate();
    }

    /// <returns>Whether it has become ready, or no longer is.</returns>
    private bool UpdateState()
    {
        var (there, wanted) = (Rows.Sum(static row => row.Current), Rows.Sum(static row => row.Requirement));
        give.Show(there, wanted);
        var isReady = there == wanted;
        if (isReady == IsReady)
            return false;
        IsReady = isReady;
        (isReady ? onReady : onProgressing)?.Invoke();
        foreach (var row in Rows)
            row.SetInfoButton(!isReady);
        return true;
    }

    private void Celebrate()
    {
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.DAILY_QUEST_REQUIREMENTSMET);
        foreach (var (i, row) in Rows.Index())
            row.PopTick(i * 0.06f);
        give.PointOut();
    }
}
