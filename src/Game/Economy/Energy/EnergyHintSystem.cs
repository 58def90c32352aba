namespace Quorvel.Pinegrove;

/// <summary>Marks the living objects that energy can be used on, all anew whenever one more appears, so that they glow together.</summary>
public sealed class EnergyHintSystem : IExecuteSystem
{
    private readonly IGroup<GameEntity> hinting;
    private readonly IGroup<GameEntity> usable;
    private readonly ICollector<GameEntity> newUsable;
    private readonly ICollector<GameEntity> gone;

    public EnergyHintSystem(Contexts contexts)
    {
        var game = contexts.game;
        var usableMatcher = GameMatcher.AllOf(GameMatcher.RequireEnergy).NoneOf(GameMatcher.Destroyed, GameMatcher.DestroyView, GameMatcher.DeadObject);
        hinting = game.GetGroup(GameMatcher.EnergyHint);
        usable = game.GetGroup(usableMatcher);
        newUsable = game.CreateCollector(usableMatcher);
        gone = game.CreateCollector(GameMatcher.AllOf(GameMatcher.EnergyHint).AnyOf(GameMatcher.Destroyed, GameMatcher.DestroyView, GameMatcher.DeadObject));
    }

    public void Execute()
    {
        if (gone.Count > 0)
        {
            foreach (var entity in gone.GetEntities().Where(static entity => entity.IsEnabled))
                entity.isEnergyHint = false;
            gone.Clear();
        }
        if (newUsable.Count == 0)
            return;
        foreach (var entity in hinting.GetEntities())
            entity.isEnergyHint = false;
        foreach (var entity in usable.GetEntities())
            entity.isEnergyHint = true;
        newUsable.Clear();
    }
}
