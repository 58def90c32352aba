namespace Quorvel.Pinegrove;

public static partial class ViewTemplates
{
    private static readonly Curve EnergyPulse = new((0, 1), (0.15f, 1.07f), (0.3f, 0.98f), (0.45f, 1));

    private static readonly AnimationClip Awake = new("Awake", 4);

    private static readonly AnimationClip Dozing =
        new AnimationClip("Dozing", 3).ScaleY("", (0, 1), (1.4f, 0.95f), (3, 1)).ScaleX("", (0, 1), (1.4f, 1.02f), (3, 1));

    /// <summary>What a picture shows of its object's taps: energy to use on it, and rest without charges.</summary>
    private static void AddTapViews(SceneObject root, TapActionConfig taps)
    {
        if (taps.tapCostCurrency == Constants.Currencies.ENERGY)
            AddEnergyHint(root);
        if (taps.maxTapCharge <= 0)
            return;
        var player = root.Add<AnimationPlayer>();
        player.Add(Awake).Add(Dozing);
        root.Add<CooldownSpawnerAnimationController>(doze =>
            (doze.anim, doze.idleAnimationClips, doze.sleepingAnimationClips) = (player, [Awake.Name], [Dozing.Name]));
    }

    private static void AddEnergyHint(SceneObject root)
    {
        var effect = Part(root, "Energy", active: false);
        var sparks = effect.Add<ParticleEmitter>(static emitter =>
        {
            (emitter.Loops, emitter.Rate, emitter.SortingLayer) = (true, 1.6f, SortingLayers.Effects);
            (emitter.Sprites, emitter.Area) = ([Kit.UiSprite("spark")], new Vector2(0.9f, 0.7f));
            (emitter.Speed, emitter.Direction, emitter.Lifetime) = (new Spread(0.15f, 0.35f), 90, new Spread(0.7f, 1.1f));
            (emitter.Size, emitter.Growth) = (new Spread(0.22f, 0.36f), new Curve((0, 0), (0.3f, 1), (1, 0)));
        });
        root.Add<EnergyHintController>(hint =>
        {
            (hint.effect, hint.curve) = (effect, EnergyPulse);
            (hint.longestDelay, hint.cooldownUntilNextAnimation) = (3, 4);
            hint.hasBooster = () => sparks.Rate = 4;
            hint.doesntHaveBooster = () => sparks.Rate = 1.6f;
        });
    }
}
