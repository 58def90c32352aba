namespace Quorvel.Pinegrove;

/// <summary>A mark on objects that somebody asks for: a tick for a villager, a note for the board of orders, a flame for a fire.</summary>
public sealed class GeneratorRequirementTickViewController : Behaviour, IEntityListener,
    ICanBeUsedForGeneratorListener, ICanBeUsedForGeneratorRemovedListener, ICanBeUsedForQuestListener, ICanBeUsedForQuestRemovedListener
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

    /// <summary>Reminds a player who is about to merge away what a villager waits for.</summary>
    protected override void OnFrame()
    {
        var isHopping = gameEntity is { IsEnabled: true } && IsInMerge(gameEntity) && IsMissedAfterMerge(gameEntity);
        Transform.LocalScale = Vector3.One * (isHopping ? 1 + HopGrowth * MathF.Abs(MathF.Sin((float)(Time.Now * HopSpeed % Math.Tau) / 2)) : 1);
    }

    /// <summary>It is held over an equal one, or an equal one over it.</summary>
    private static bool IsInMerge(GameEntity thing) =>
        thing.hasPossibleMerge || thing.isPickUp && Contexts.sharedInstance.game.GetGroup(GameMatcher.PossibleMerge).Count > 0;

    private static bool IsMissedAfterMerge(GameEntity thing)
    {
        foreach (var quest in thing.hasCanBeUsedForQuest ? thing.canBeUsedForQuest.quests : [])
        {
            if (quest is { hasCampQuest: true, hasObjectConsumeQuest: true, hasObjectConsumeQuestTracking: true }
                && quest.objectConsumeQuestTracking.collectedObjects.TryGetValue(thing.id.value, out var there)
                && there.Count - MergedAtOnce < quest.objectConsumeQuest.objects.GetValueOrDefault(thing.id.value))
                return true;
        }
        return false;
    }

    /// <summary>The most important wish shows: a villager's, then an order on the board, then that of a fire.</summary>
    private void UpdateState()
    {
        var quests = gameEntity is { hasCanBeUsedForQuest: true } ? gameEntity.canBeUsedForQuest.quests : [];
        var isFuel = gameEntity is { hasCanBeUsedForGenerator: true, canBeUsedForGenerator.generators.Count: > 0 };
        SceneObject.SetActive(isFuel || quests.Count > 0);
        var (picture, size) = quests.Exists(static quest => quest.hasCampQuest) ? ("icon-tick", 0.42f)
            : quests.Count > 0 ? ("mark-order", 0.34f) : ("mark-fire", 0.26f);
        var mark = SceneObject.Need<SpriteRenderer>();
        mark.Sprite = Kit.UiSprite(picture);
        mark.Size = Vector2.One * size;
    }
}
