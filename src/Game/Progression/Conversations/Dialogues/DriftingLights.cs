namespace Quorvel.Pinegrove;

/// <summary>Specks of light that float about where a talk is held, and glow up now and then.</summary>
public sealed class DriftingLights : Behaviour
{
    private const float Size = 64;

    /// <summary>From the middle, as parts of the height: most are where a narrow window sees them, too.</summary>
    private static readonly Vector2[] Places =
    [
        new(-0.28f, 0.04f), new(-0.15f, 0.26f), new(0.02f, 0.37f), new(0.09f, -0.26f), new(0.24f, 0.09f), new(0.29f, -0.3f), new(-0.26f, -0.24f), new(-0.08f, -0.38f),
        new(0.17f, 0.3f), new(-0.76f, 0.16f), new(-0.55f, -0.1f), new(-0.43f, 0.22f), new(0.44f, 0.02f), new(0.58f, 0.24f), new(0.74f, -0.14f),
    ];

    private const float GatherTime = 2.2f;

    private Image[] lights = [];
    private RectTransform? lure;
    private float gathered;

    /// <summary>Lets the lights come from all sides and stay around something.</summary>
    public void Gather(RectTransform around) => (lure, gathered) = (around, 0);

    protected override void OnAwake()
    {
        lights = Array.ConvertAll(Places, _ => Kit.Icon(SceneObject, "mote", Size));
        Drift();
    }

    protected override void OnFrame()
    {
        if (lure != null && gathered < 1)
            gathered = Math.Min(gathered + Time.DeltaTime / GatherTime, 1);
        else if (!Time.IsCalmStep)
            return;
        Drift();
    }

    private void Drift()
    {
        var height = Rect.Size.y;
        for (var i = 0; i < lights.Length; i++)
        {
            // Each has its own pace, so they never swing as one.
            var phase = (float)(Time.Now * (0.3 + i % 5 * 0.04) + i * 2.4);
            var sway = new Vector2(MathF.Sin(phase) * 0.03f, MathF.Sin(phase * 1.3f + i) * 0.02f);
            lights[i].Rect.AnchoredPosition = PlaceOf(i, height) + sway * height;
            lights[i].Alpha = 0.55f + 0.45f * MathF.Sin(phase * 3.1f);
        }
    }

    private Vector2 PlaceOf(int light, float height)
    {
        var place = Places[light] * height;
        if (lure == null)
            return place;
        var centre = Rect.ScreenToLocal(lure.LocalToScreen(lure.Rect.Center));
        var reach = Rect.ScreenToLocal(lure.LocalToScreen(lure.Rect.Max)).x - centre.x;
        var near = centre + Places[light].Normalized() * (reach * (0.9f + light % 3 * 0.25f));
        return place + (near - place) * Easing.Interpolate(gathered, Easing.Functions.SineEaseInOut);
    }
}
