namespace Quorvel.Pinegrove;

/// <summary>Counts down until an object says something, and then until it falls silent again. Views hear of every step.</summary>
public sealed class HintSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> hintGroup =
        contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Hint, GameMatcher.View, GameMatcher.Interactable));

    public void Execute()
    {
        foreach (var entity in hintGroup.GetEntities())
        {
            var (cooldown, duration) = Advance(entity.hint.cooldown, entity.hint.duration);
            entity.ReplaceHint(entity.hint.text, cooldown, duration);
        }
    }

    private static (float Cooldown, float Duration) Advance(float cooldown, float duration)
    {
        var tuning = GeneralVariablesConfig.Instance;
        if (cooldown > 0)
        {
            cooldown -= Time.DeltaTime;
            if (cooldown <= 0)
                duration = Between(tuning.hintDurationMin, tuning.hintDurationMax);
        }
        else if (duration > 0)
        {
            duration -= Time.DeltaTime;
            if (duration <= 0)
                cooldown = Between(tuning.hintCooldownMin, tuning.hintCooldownMax);
        }
        return (cooldown, duration);
    }

    /// <summary>Leaves the random numbers that decide the game alone.</summary>
    private static float Between(float min, float max) => min + (max - min) * Random.Shared.NextSingle();
}
