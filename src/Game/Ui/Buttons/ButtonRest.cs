namespace Quorvel.Pinegrove;

/// <summary>
/// What looks ready answers. What a press could cost, answer or take away is faint for a moment if it comes while somebody taps, and takes no
/// press: the hand still means what was there before. The moment ends by itself, however the hand taps, and then every press counts.
/// </summary>
public sealed class ButtonRest : Behaviour
{
    /// <summary>
    /// Seconds for what costs coins, gems or things; for an answer; for what comes where somebody has just pressed; and for a loss for good.
    /// </summary>
    public const float Price = 0.6f, Answer = 0.8f, Next = 1, Loss = 1.5f;

    private const float Faint = 0.5f;

    private CanvasGroup group = null!;
    private double end;

    /// <summary>Each time that it comes into sight of a hand that taps.</summary>
    public float whenShown = Price;

    /// <summary>It comes by itself, and a finger may just be on its way to what it covers.</summary>
    public bool isUnasked;

    public override void Build() => group = SceneObject.Add<CanvasGroup>();

    /// <summary>Something else stands there from now on.</summary>
    public void For(float seconds)
    {
        end = Time.UnscaledNow + seconds;
        OnFrame();
    }

    protected override void OnEnabled() => For(isUnasked || Input.IsTapping ? whenShown : 0);

    protected override void OnFrame() => (group.Interactable, group.Alpha) = Time.UnscaledNow >= end ? (true, 1) : (false, Faint);
}
