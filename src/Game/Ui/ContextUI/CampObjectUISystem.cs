namespace Quorvel.Pinegrove;

/// <summary>Gives objects the bubbles that belong to their components. So far no component has one.</summary>
public sealed class CampObjectUISystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    private readonly Dictionary<int, Data> uiIds = [];
    private readonly GameContext gameContext = contexts.game;
    private ICollector<GameEntity> campObjectGroup = null!;

    public readonly record struct Data(string path, Vector3 offset);

    public void Initialize() => campObjectGroup = gameContext.CreateCollector(
        GameMatcher.AllOf(GameMatcher.CampObject).NoneOf(GameMatcher.DeadObject, GameMatcher.Destroyed));

    public void Execute()
    {
        foreach (var entity in campObjectGroup.GetEntities())
        {
            if (!entity.isCampObject || entity.isDeadObject || entity.isDestroyed)
                continue;
            foreach (var (component, bubble) in uiIds)
            {
                if (entity.HasComponent(component))
                    entity.AssignUi(bubble.path, bubble.offset);
            }
        }
        campObjectGroup.Clear();
    }
}
