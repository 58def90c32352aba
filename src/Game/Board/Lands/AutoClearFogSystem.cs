namespace Quorvel.Pinegrove;

/// <summary>Clears the open tiles that cost nothing, as soon as no popup hides the sight.</summary>
public sealed class AutoClearFogSystem(Contexts contexts, UIManager screens) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> freeTiles = contexts.game.GetGroup(
        GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.Unlockable).NoneOf(GameMatcher.FogClearRequirement));

    public void Execute()
    {
        if (freeTiles.Count == 0 || !gameContext.hasStage || screens.HasActivePopup)
            return;
        if (gameContext.FindBoard() == null)
            return;
        foreach (var tile in freeTiles.GetEntities())
            tile.isTapped = true;
    }
}
