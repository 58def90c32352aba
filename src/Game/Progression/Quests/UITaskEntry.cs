namespace Quorvel.Pinegrove;

/// <summary>A task: who asks, what for, how much of it is there, and a way to hand it over.</summary>
public sealed partial class UITaskEntry : UIVillagerEntry, IObjectConsumeQuestTrackingListener, IActiveCollectQuestAnimationsListener,
    IActiveCollectQuestAnimationsRemovedListener, IObjectConsumeQuestListener
{
    private readonly Subscriptions subscriptions = new();
    private QuestEntity? entity;
    private bool currentStatus;

    public Image? taskGiverImage;

    /// <summary>The portrait with its frame; nobody in particular asks for some things.</summary>
    public SceneObject? taskGiver;
    public UIGiveButton give = null!;
    public ListController requirementList = null!;
    public Action? onReady;
    public Action? onProgressing;

    public QuestEntity? Entity => entity;

    public Button showButton => give.Button;

    /// <summary>All that is wanted is there.</summary>
    public bool IsReady => currentStatus;

    public void Set(QuestEntity questEntity, bool animate)
    {
        subscriptions.Clear();
        entity = questEntity;
        currentStatus = false;
        onProgressing?.Invoke();
        ShowGiver(questEntity);

        var (objects, isReady) = (questEntity.objectConsumeQuest.objects, true);
        requirementList.CreateList<UITaskRequirementEntry>(objects.Count, (i, row) =>
        {
            var (id, requirement) = objects.GetAt(i);
            var current = questEntity.CountAtHand(id);
            isReady &= current >= requirement;
            row.Set(id, requirement, current);
        });
        UpdateState(isReady);
        subscriptions.ListenAll(questEntity, this);
        Appear(animate);
    }

    /// <summary>Leaves the list's room when it is gone.</summary>
    public void Hide(Action onComplete)
    {
        Forget();
        Leave(onComplete);
    }

    public override void Pooled()
    {
        base.Pooled();
        Forget();
    }

    public void OnObjectConsumeQuestTracking(QuestEntity entity, OrderedDictionary<string, List<GameEntity>> collectedObjects) => UpdateRequirements(entity);

    public void OnActiveCollectQuestAnimations(QuestEntity entity, Vector2 position, List<ActiveCollectAnimation> waitingAnimations) => UpdateRequirements(entity);

    public void OnActiveCollectQuestAnimationsRemoved(QuestEntity entity) => UpdateRequirements(entity);

    public void OnObjectConsumeQuest(QuestEntity entity, OrderedDictionary<string, int> objects) => UpdateRequirements(entity);

    protected override void OnAwake() => showButton.Clicked += OnShowButtonClicked;

    private void Forget()
    {
        subscriptions.Clear();
        entity = null;
    }

    private void ShowGiver(QuestEntity quest)
    {
        actorId = quest.FindGiver();
        taskGiver?.SetActive(actorId != null);
        if (actorId != null)
            taskGiverImage?.Sprite = ActorData.GetActorData(actorId).sprite;
    }

    /// <summary>Hands over what there is, also when something is still missing.</summary>
    private void OnShowButtonClicked()
    {
        if (entity is { IsEnabled: true, hasCollectQuestWithAnimation: false })
            entity.AddCollectQuestWithAnimation(container.Transform.Position);
        foreach (var row in requirementList.GetElements())
            row.Need<UITaskRequirementEntry>().Ask();
        AnalyticsUtils.SendUIEvent("show", nameof(UITaskEntry));
    }

    private void UpdateRequirements(QuestEntity quest)
    {
        var flying = quest.hasActiveCollectQuestAnimations ? quest.activeCollectQuestAnimations.waitingAnimations : [];
        var isReady = true;
        for (var i = requirementList.GetElements().Count - 1; i >= 0; i--)
        {
            var row = requirementList[i].Need<UITaskRequirementEntry>();
            // What is on its way counts on both sides until it lands.
            var onTheWay = flying.Count(flight => flight.objectId == row.ID);
            var current = quest.CountAtHand(row.ID) + onTheWay;
            var requirement = quest.objectConsumeQuest.objects.GetValueOrDefault(row.ID) + onTheWay;
            isReady &= current >= requirement;
            if (requirement == 0)
                requirementList.RemoveElement(row.SceneObject);
            row.UpdateProgression(requirement, current);
        }
        if (UpdateState(isReady) && isReady)
            Celebrate();
    }

    private bool UpdateState(bool isReady)
    {
        if (isReady == currentStatus)
            return false;
        currentStatus = isReady;
        (isReady ? onReady : onProgressing)?.Invoke();
        foreach (var row in requirementList.GetElements())
            row.Need<UITaskRequirementEntry>().SetInfoButton(!isReady);
        return true;
    }
}
