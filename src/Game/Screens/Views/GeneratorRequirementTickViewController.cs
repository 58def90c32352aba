namespace Quorvel.Pinegrove;

/// <summary>A mark on objects that somebody asks for: a tick for a villager, a note for the board of orders, a flame for a fire.</summary>
public sealed class GeneratorRequirementTickViewController : Behaviour, IEntityListener,
    ICanBeUsedForGeneratorListener, ICanBeUsedForGeneratorRemovedListener, ICanBeUsedForQuestListener, ICanBeUsedForQuestRemovedListener,
    IDeadObjectRemovedListener
{
    private const int MergedAtOnce = 2;
    private const float HopGrowth = 0.8f;
    private const float HopSpeed = 9;

    private GameEntity? gameEntity;

    public void RegisterListeners(GameEntity entity)
    {
        gameEntity = entity;
        entity.AddListeners(this);
        UpdateState();
    }

    public void UnregisterListeners(GameEntity entity)
    {
        entity.RemoveListeners(this);
        gameEntity = null;
    }

    public void OnCanBeUsedForGenerator(GameEntity entity, List<GameEntity> generators) => UpdateState();

    public void OnCanBeUsedForGeneratorRemoved(GameEntity entity) => UpdateState();

    public void OnCanBeUsedForQuest(GameEntity entity, List<QuestEntity> quests) => UpdateState();

    public void OnCanBeUsedForQuestRemoved(GameEntity entity) => UpdateState();

    public void OnDeadObjectRemoved(GameEntity entity) => UpdateState();

    /// <summary>Reminds a player who is about to merge away what a villager waits for.</summary>
    protected override void OnFrame()
    {
        var isHopping = gameEntity is { IsEnabled: true } && IsInMerge(gameEntity) && IsMissedAfterMerge(gameEntity);
        Transform.LocalScale = Vector3.One * (isHopping ? 1 + HopGrowth * MathF.Abs(MathF.Sin((float)(Time.Now * HopSpeed % Math.Tau) / 2)) : 1);
    }

    /// <summary>The thing is held over an equal one, or an equal one over it.</summary>
    private static bool IsInMerge(GameEntity thing) =>
        thing.hasPossibleMerge || thing.isPickUp && thing.Context.GetGroup(GameMatcher.PossibleMerge).Count > 0;

    private static bool IsMissedAfterMerge(GameEntity thing) => thing.hasCanBeUsedForQuest && thing.canBeUsedForQuest.quests.Exists(quest =>
        quest is { hasCampQuest: true, hasObjectConsumeQuest: true }
        && quest.CountAtHand(thing.id.value) - MergedAtOnce < quest.objectConsumeQuest.objects.GetValueOrDefault(thing.id.value));

    private void UpdateState()
    {
        var demand = gameEntity == null ? null : Demand.For(gameEntity);
        SceneObject.SetActive(demand != null);
        if (demand == null)
            return;
        var mark = SceneObject.Need<SpriteRenderer>();
        mark.Sprite = Kit.UiSprite(demand.Mark);
        mark.Size = Vector2.One * (demand.Quest == null ? 0.26f : demand.Quest.hasCampQuest ? 0.42f : 0.34f);
    }
}
