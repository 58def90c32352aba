namespace Quorvel.Pinegrove;

/// <summary>Gives the engine's camera the size that its entity asks for.</summary>
public sealed class CameraSizeSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Camera, GameMatcher.Orthographic))
{
    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
            entity.camera.comp.Size = entity.orthographic.HalfHeight();
    }
}
