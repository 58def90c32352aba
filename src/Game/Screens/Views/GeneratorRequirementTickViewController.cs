namespace Quorvel.Pinegrove;

/// <summary>A tick on objects that a generator or an order asks for.</summary>
public sealed class GeneratorRequirementTickViewController : Behaviour, IEntityListener,
    ICanBeUsedForGeneratorListener, ICanBeUsedForGeneratorRemovedListener, ICanBeUsedForQuestListener, ICanBeUsedForQuestRemovedListener
{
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

    private void UpdateState() => SceneObject.SetActive(
        gameEntity is { hasCanBeUsedForGenerator: true, canBeUsedForGenerator.generators.Count: > 0 }
        or { hasCanBeUsedForQuest: true, canBeUsedForQuest.quests.Count: > 0 });
}
