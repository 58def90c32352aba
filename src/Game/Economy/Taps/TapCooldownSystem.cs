namespace Quorvel.Pinegrove;

/// <summary>Gives objects their tap charges back, step by step.</summary>
public sealed class TapCooldownSystem(Contexts contexts) : IExecuteSystem
{
    private readonly ICollector<GameEntity> tapped =
        contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.TapCounter).NoneOf(GameMatcher.TapCooldown, GameMatcher.Destroyed));

    private readonly IGroup<GameEntity> cooling =
        contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.TapCounter, GameMatcher.TapCooldown, GameMatcher.Interactable));

    private readonly List<GameEntity> entities = [];

    public static bool HasCharge(GameEntity entity, ConfigEntity cfg) =>
        !entity.hasTapCounter || cfg.tapActionConfig.maxTapCharge <= 0 || entity.tapCounter.currentTapCharge > 0;

    public void Execute()
    {
        entities.Clear();
        tapped.MoveTo(entities);
        foreach (var entity in entities)
        {
            if (entity is { IsEnabled: true, hasTapCounter: true, hasTapCooldown: false } && GetConfig(entity) is { } config && entity.tapCounter.currentTapCharge < config.maxTapCharge)
                entity.AddTapCooldown(config.tapChargeDuration);
        }
        foreach (var entity in cooling.GetEntities())
            Advance(entity);
    }

    /// <summary>A timer far below zero, after a speed-up or an absence, gives one step a frame.</summary>
    private static void Advance(GameEntity entity)
    {
        if (GameServices.TimeService.CountDown(ref entity.tapCooldown.timer))
            entity.ReplaceTapCooldown(entity.tapCooldown.timer);
        if (entity.tapCooldown.timer > 0)
            return;

        if (GetConfig(entity) is not { } config)
        {
            // Content has lifted the limit since the object was saved.
            entity.RemoveTapCooldown();
            return;
        }
        var charge = entity.tapCounter.currentTapCharge + config.tapChargeAmount;
        entity.ReplaceTapCounter(entity.tapCounter.counter, charge);
        entity.tapCooldown.timer += config.tapChargeDuration;
        if (charge >= config.maxTapCharge)
            entity.RemoveTapCooldown();
    }

    /// <summary>Null for an object without a limit of charges.</summary>
    private static TapActionConfig? GetConfig(GameEntity entity) =>
        ConfigManager.GetConfigEntity(entity) is { hasTapActionConfig: true, tapActionConfig: { maxTapCharge: > 0 } config } ? config : null;
}
