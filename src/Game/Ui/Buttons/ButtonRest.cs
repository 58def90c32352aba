namespace Quorvel.Pinegrove;

/// <summary>
/// Lets the button of its object rest: it can be read, but is faint and takes no press, as a finger may still mean what was there before.
/// </summary>
public sealed class ButtonRest : Behaviour
{
    /// <summary>Seconds in which one sees a price.</summary>
    public const float ReadingTime = 0.5f;

    private const float Faint = 0.5f;

    private Button button = null!;
    private CanvasGroup look = null!;
    private double end;

    /// <summary>Seconds of rest each time that the button comes into sight.</summary>
    public float whenShown;

    public override void Build()
    {
        button = SceneObject.Need<Button>();
        look = SceneObject.Add<CanvasGroup>();
    }

    /// <summary>From now on; 0 ends it.</summary>
    public void For(float seconds)
    {
        end = Time.Now + seconds;
        var isResting = seconds > 0;
        (button.Enabled, look.Alpha) = (!isResting, isResting ? Faint : 1);
    }

    protected override void OnEnabled()
    {
        if (whenShown > 0)
            For(whenShown);
    }

    protected override void OnFrame()
    {
        if (!button.Enabled && Time.Now >= end)
            For(0);
    }
}
