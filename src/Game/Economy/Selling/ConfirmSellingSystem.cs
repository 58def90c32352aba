namespace Quorvel.Pinegrove;

/// <summary>Whoever turns to another object has made up his mind: the sale is final.</summary>
public sealed class ConfirmSellingSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.SelectedCampObject)
{
    private readonly GameContext gameContext = contexts.game;

    /// <summary>The sold object itself was selected when the finger took it.</summary>
    protected override bool Filter(GameEntity entity) => gameContext.hasSoldObject && entity.hasSelectedCampObject;

    protected override void Execute(List<GameEntity> entities) => gameContext.soldObjectEntity!.isDestroyed = true;
}
