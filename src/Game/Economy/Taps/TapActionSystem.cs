namespace Quorvel.Pinegrove;

/// <summary>A tap on an object that can do something asks for it to be done, if the object has a charge left.</summary>
public sealed class TapActionSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Tapped, GameMatcher.CampObject).NoneOf(GameMatcher.MoveToPosition))
{
    protected override bool Filter(GameEntity entity) => entity.isTapped;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (ConfigManager.GetConfigEntity(entity) is { hasTapActionConfig: true, tapActionConfig.tapAction: not null } config)
                // A timed chest has popups of its own.
                entity.RequestTapAction(config, isDoubleTap: false, asks: !config.hasTimedChestConfig);
        }
    }
}
