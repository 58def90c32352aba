namespace Quorvel.Pinegrove;

/// <summary>A task: who asks, what for, how much of it is there, and a way to hand it over.</summary>
public sealed partial class UITaskEntry : UIVillagerEntry, IObjectConsumeQuestTrackingListener, IActiveCollectQuestAnimationsListener,
    IActiveCollectQuestAnimationsRemovedListener, IObjectConsumeQuestListener
{
    private readonly Subscriptions subscriptions = new();
    private QuestEntity? entity;
    private bool currentStatus;

    /// <summary>What a card or a small wish is written on, and how wide its wishes stand there.</summary>
    private Image? paper;
    private LayoutElement? widthOfWishes;

    /// <summary>What the task has asked for from its beginning, in its order.</summary>
    private string[] asked = [];

    public Image? taskGiverImage;

    /// <summary>The portrait with its frame; nobody in particular asks for some things.</summary>
    public SceneObject? taskGiver;

    /// <summary>One dot for each task before the villager's next talk.</summary>
    public ListController? way;

    /// <summary>Who has written the note of a small wish.</summary>
    public Image? writer;

    /// <summary>The first of what a small wish pays, which leads to no talk.</summary>
    public Label? pay;

    public UIGiveButton give = null!;
    public ListController requirementList = null!;

    /// <summary>What has been handed over, in the same row.</summary>
    public ListController givenList = null!;
    public Action? onReady;
    public Action? onProgressing;

    /// <summary>Place the button that hands over everything, or a part.</summary>
    public Action? onAllThere;
    public Action? onPartThere;

    public QuestEntity? Entity => entity;

    private IEnumerable<UITaskRequirementEntry> Rows => requirementList.GetElements().Select(static row => row.Need<UITaskRequirementEntry>());

    public Button showButton => give.Button;

    /// <summary>All that is wanted is there.</summary>
    public bool IsReady => currentStatus;

    /// <summary>Small wishes have a writer in place of a villager whose talk they lead to.</summary>
    public static bool IsWish(QuestEntity quest) => quest is { hasQuestGiver: false, hasId: true }
        && ConfigManager.TryGetConfigEntity(quest.id.value, out var record) && record.hasQuestConfig && !string.IsNullOrEmpty(record.questConfig.imageSprite);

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
        asked = [.. questEntity.FindWishes()];
        ShowGiven();
        ShowRivals();
        UpdateState(isReady);
        ShowGive();
        subscriptions.ListenAll(questEntity, this);
        Appear(animate);
    }

    /// <summary>Leaves the list's room when it is gone.</summary>
    public void Hide(Action onComplete)
    {
        Forget();
        Leave(onComplete);
    }

    /// <summary>Shows for the last time what another one looks like whose wishes have been granted.</summary>
    public void Recall(UITaskEntry done)
    {
        (done.IsReady ? onReady : onProgressing)?.Invoke();
        asked = done.asked;
        requirementList.ClearList();
        ShowGiven();
        give.Hide();
    }

    public override void Pooled()
    {
        base.Pooled();
        Forget();
        ResetPaper();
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

    /// <summary>A note says in its writer's words why it hangs there, in the card at the foot of the window: a bubble would hide cells.</summary>
    public void Say()
    {
        if (entity is not { IsEnabled: true } wish)
            return;
        CellNote words = new(Title: null, ConfigManager.GetConfigEntity(wish)!.info.description ?? "", Face: writer!.Sprite);
        SelectedObjectPanel.Card?.Explain(() => entity == wish ? words : null);
    }

    private void ShowGiver(QuestEntity quest)
    {
        actorId = quest.FindGiver();
        taskGiver?.SetActive(actorId != null);
        taskGiverImage?.Sprite = quest.FindFace();
        writer?.Sprite = quest.FindFace();
        pay?.Text = string.Concat(ActionExtensions.TellActionContent(ConfigManager.GetConfigEntity(quest.id.value)!.questConfig.rewardAction).Take(1));
        ShowWay(quest);
    }

    private void ShowGiven()
    {
        var open = requirementList.GetElements().ToDictionary(static row => row.Need<UITaskRequirementEntry>().ID);
        var given = asked.Where(id => !open.ContainsKey(id)).ToArray();
        givenList.CreateList<UITaskRequirementEntry>(given.Length, (i, row) =>
        {
            row.Set(given[i], 0, 0);
            row.SetInfoButton(false);
            open.Add(given[i], row.SceneObject);
        });
        foreach (var id in asked)
            open[id].SetAsLastSibling();
        give.SceneObject.SetAsLastSibling();
    }

    /// <summary>Whoever gives something away should know who else waits for it.</summary>
    private void ShowRivals()
    {
        if (entity is not { IsEnabled: true })
            return;
        foreach (var row in Rows)
            row.ShowRival(Contexts.sharedInstance.quest.FindRival(entity, row.ID)?.FindFace());
    }

    private void ShowWay(QuestEntity quest)
    {
        var talk = quest.hasQuestGiver ? Contexts.sharedInstance.quest.FindConversation(quest.questGiver.conversationId)?.conversation : null;
        if (way == null)
            return;
        var count = talk?.requiredTasks.Count ?? 0;
        way.CreateList<Image>(count, (i, dot) => dot.Sprite = Kit.UiSprite(i < talk!.completedTasks.Count ? "dot-done" : "dot-open"));
        // More of them stand closer together, no wider than the portrait above.
        way.Transform.LocalScale = Vector3.One * MathF.Min(1, 5f / Math.Max(count, 1));
    }

    public bool Wants(GameEntity thing) =>
        entity is { IsEnabled: true, hasCollectQuestWithAnimation: false } && thing.hasCanBeUsedForQuest && thing.canBeUsedForQuest.quests.Contains(entity);

    /// <summary>Hands over what was in the hand and nothing else, as if only that lay on the board.</summary>
    public void Take(GameEntity thing)
    {
        var atHand = entity!.objectConsumeQuestTracking.collectedObjects;
        foreach (var other in atHand.Values.SelectMany(static objects => objects).Where(other => other != thing))
            ObjectConsumeQuestObjectTrackingSystem.Release(other, entity);
        atHand.Clear();
        atHand.Add(thing.id.value, [thing]);
        OnShowButtonClicked();
    }

    /// <summary>Answers whoever brings something else.</summary>
    public void TellWishes()
    {
        if (entity is not { IsEnabled: true, objectConsumeQuest.objects: { Count: > 0 } wishes })
            return;
        var who = actorId != null ? $"{ActorData.GetActorData(actorId).name} wants" : "Wanted here";
        AnswerText.Say($"{who}: {string.Join(", ", wishes.Keys.Select(static id => ConfigManager.GetConfigEntity(id)!.info.name))}", container.Rect);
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
        var (isReady, count) = (true, requirementList.GetElements().Count);
        for (var i = count - 1; i >= 0; i--)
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
        if (requirementList.GetElements().Count < count)
            ShowGiven();
        ShowRivals();
        var isNews = UpdateState(isReady) && isReady;
        ShowGive();
        if (isNews)
            Celebrate();
    }

    private void ShowGive()
    {
        var wishes = entity?.objectConsumeQuest.objects;
        foreach (var row in Rows)
            row.PlaceNumber(isAboveButton: false);
        if (wishes is not { Count: > 0 })
            give.Hide();
        else if (IsReady)
            onAllThere?.Invoke();
        else if (wishes.Keys.Any(id => entity!.CountAtHand(id) > 0))
            onPartThere?.Invoke();
        else
            give.Hide();
    }

    /// <summary>Tells that the button hands over a part, and how large it is.</summary>
    private string CountPart()
    {
        var wishes = entity!.objectConsumeQuest.objects;
        return $"Give {wishes.Sum(wish => Math.Min(wish.Value, entity.CountAtHand(wish.Key)))} of {wishes.Values.Sum()}";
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
