namespace Quorvel.Pinegrove;

/// <summary>Dead objects can be neither dragged nor tapped. One that comes to life gets back what its kind can do.</summary>
public sealed class DeadObjectSystem(Contexts contexts) : IInitializeSystem, ITearDownSystem
{
    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> placed = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.GridElement, GameMatcher.CampObject));
    private readonly IGroup<GameEntity> dead = contexts.game.GetGroup(GameMatcher.DeadObject);

    public void Initialize()
    {
        placed.EntityAdded += OnChanged;
        dead.EntityRemoved += OnChanged;
    }

    public void TearDown()
    {
        placed.EntityAdded -= OnChanged;
        dead.EntityRemoved -= OnChanged;
    }

    private void OnChanged(IGroup<GameEntity> group, GameEntity entity, int index, IComponent component)
    {
        if (!entity.IsEnabled || !entity.hasGridElement || gameContext.Board is not { } board
            || !board.Get(EntityGrid.OBJECTS, entity.gridElement.position, out var holder)
            || ConfigManager.GetConfigEntity(holder) is not { } config)
            return;
        holder.isDraggable = !holder.isDeadObject && config.isDraggable;
        holder.isTappable = !holder.isDeadObject && config.isTappable;
    }
}
