using static Quorvel.Pinegrove.BoardParts;

namespace Quorvel.Pinegrove;

/// <summary>What a picture shows of its object's taps: energy to use on it, and rest without charges.</summary>
internal static class TapViews
{
    private static readonly Curve EnergyPulse = new((0, 1), (0.15f, 1.07f), (0.3f, 0.98f), (0.45f, 1));

    private static readonly AnimationClip Awake = new("Awake", 4);

    private static readonly AnimationClip Dozing =
        new AnimationClip("Dozing", 3).ScaleY("", (0, 1), (1.4f, 0.95f), (3, 1)).ScaleX("", (0, 1), (1.4f, 1.02f), (3, 1));

    public static void Add(SceneObject root, TapActionConfig taps)
    {
        if (taps.tapCostCurrency == Constants.Currencies.ENERGY)
        {
            root.Add<WorkplaceMat>(place => place.mat = Picture(root, "Mat", Kit.UiSprite("workplace"), SortingLayers.Shadows, order: -1, active: false));
            AddEnergyHint(root);
        }
        if (taps.maxTapCharge <= 0)
            return;
        root.Add<CooldownSpawnerAnimationController>(doze =>
        {
            doze.anim = root.Add<AnimationPlayer>(static player => player.Add(Awake).Add(Dozing));
            doze.idleAnimationClips = [Awake.Name];
            doze.sleepingAnimationClips = [Dozing.Name];
        });
    }

    private static void AddEnergyHint(SceneObject root)
    {
        var sparks = Glimmer(root, SortingLayers.Effects, 1.6f, new Vector2(0.9f, 0.7f), new Spread(0.22f, 0.36f), new Spread(0.7f, 1.1f));
        sparks.Speed = new Spread(0.15f, 0.35f);
        sparks.Direction = 90;
        sparks.Growth = new Curve((0, 0), (0.3f, 1), (1, 0));
        root.Add<EnergyHintController>(hint =>
        {
            hint.effect = sparks.SceneObject;
            hint.curve = EnergyPulse;
            hint.longestDelay = 3;
            hint.cooldownUntilNextAnimation = 7;
            hint.hasBooster = () => sparks.Rate = 4;
            hint.doesntHaveBooster = () => sparks.Rate = 1.6f;
        });
    }
}
