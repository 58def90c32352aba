namespace Quorvel.Pinegrove;

/// <summary>Stays unseen for a moment where something has left, so that a finger which taps on does not reach what lies behind it.</summary>
public sealed class TapShadow : Behaviour
{
    private double end;

    /// <summary>The caller places it. It lies behind all else in its parent, which can be used meanwhile.</summary>
    public static RectTransform LeaveBehind(SceneObject parent, float seconds)
    {
        var shadow = Kit.Box(parent, "Shadow");
        shadow.SetAsFirstSibling();
        shadow.Add<Image>(static image => image.Color = Color.Clear);
        shadow.Add<TapShadow>(shadow => shadow.end = Time.Now + seconds);
        return shadow.Rect;
    }

    protected override void OnFrame()
    {
        if (Time.Now >= end)
            SceneObject.Destroy();
    }
}
