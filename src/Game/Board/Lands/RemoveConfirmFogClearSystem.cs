namespace Quorvel.Pinegrove;

/// <summary>A tap anywhere but on the tile that waits for its confirmation takes the question back.</summary>
public sealed class RemoveConfirmFogClearSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    private readonly IGroup<GameEntity> waiting = contexts.game.GetGroup(GameMatcher.ConfirmFogClear);

    protected override bool Filter => true;

    protected override void OnUp(InputEntity input)
    {
        if (waiting.Count == 0 || GameServices.Tutorial.IsOverTutorialScreen(input.finger.screenPosition))
            return;
        foreach (var tile in waiting.GetEntities())
        {
            if (!tile.isTapped)
                tile.isConfirmFogClear = false;
        }
    }
}
