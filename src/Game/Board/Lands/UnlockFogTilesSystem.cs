namespace Quorvel.Pinegrove;

/// <summary>Opens a land: its tiles may be cleared from now on, and the player keeps it.</summary>
public sealed class UnlockFogTilesSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlockable)), IInitializeSystem
{
    private readonly GameContext gameContext = contexts.game;
    private readonly PlayerContext playerContext = contexts.player;

    /// <summary>Until the player keeps the land, no save knows of it.</summary>
    public void Initialize() => GameServices.Data.SettleBeforeSaving(TryExecute);

    protected override bool Filter(GameEntity entity) => entity is { hasLockedLand: true, isUnlockable: true } && gameContext.hasStage;

    protected override void Execute(List<GameEntity> entities)
    {
        var lands = playerContext.playerDataEntity!.GetUnlockedLands(gameContext.stage.id);
        foreach (var entity in entities)
        {
            var index = entity.lockedLand.index;
            foreach (var tile in gameContext.GetEntitiesWithLockedTile(index))
                tile.isUnlockable = true;
            lands.unlockedIndices.Add(index);
            if (entity.hasPremiumLand)
                lands.unlockedPremiumIndices.Add(index);
            entity.isDestroyed = true;
        }
    }
}
