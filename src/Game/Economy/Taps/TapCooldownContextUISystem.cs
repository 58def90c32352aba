namespace Quorvel.Pinegrove;

/// <summary>Puts the ring over objects that have run out of charges.</summary>
public sealed class TapCooldownContextUISystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.TapCooldown, GameMatcher.View).AddedOrRemoved())
{
    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
            entity.SetUi(TapCooldownContextUI.Path, entity.hasTapCooldown && !TapCooldownSystem.HasCharge(entity, ConfigManager.GetConfigEntity(entity)!));
    }
}
