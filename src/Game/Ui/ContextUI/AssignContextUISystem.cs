namespace Quorvel.Pinegrove;

/// <summary>Gives new objects the bubbles that their records name.</summary>
public sealed class AssignContextUISystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.View))
{
    protected override bool Filter(GameEntity entity) => entity.hasId;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (ConfigManager.GetConfigEntity(entity) is not { hasContextUIConfig: true } record)
                continue;
            foreach (var path in record.contextUIConfig.prefabs)
            {
                if (!entity.hasContextUI || !entity.contextUI.objects.Exists(bubble => bubble.id == path))
                    entity.AssignUi(path);
            }
        }
    }
}
