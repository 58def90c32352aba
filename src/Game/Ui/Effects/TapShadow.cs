namespace Quorvel.Pinegrove;

/// <summary>
/// Stays unseen for a moment where something has left, so that a finger which taps on does not reach what lies behind it. It stays
/// longer while it is tapped, but not so long that the place would seem dead.
/// </summary>
public sealed class TapShadow : Behaviour
{
    private const float PauseAfterTap = 1;
    private const float LongestStay = 4;

    private double end;

    /// <summary>The caller places it. It lies behind all else in its parent, which can be used meanwhile.</summary>
    public static RectTransform LeaveBehind(SceneObject parent, float seconds)
    {
        var place = Kit.Box(parent, "Shadow");
        place.SetAsFirstSibling();
        place.Add<Image>(static image => image.Color = Color.Clear);
        var shadow = place.Add<TapShadow>(shadow => shadow.end = Time.Now + seconds);
        var latest = Time.Now + LongestStay;
        place.Add<Button>().Clicked += () => shadow.end = Math.Max(shadow.end, Math.Min(Time.Now + PauseAfterTap, latest));
        return place.Rect;
    }

    protected override void OnFrame()
    {
        if (Time.Now >= end)
            SceneObject.Destroy();
    }
}
