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
    private double end, endForWaiting;
    private double hand;
    private int presses;
    private bool waitsForPause;

    /// <summary>Each time that it comes into sight of a hand that taps.</summary>
    public float whenShown = Price;

    /// <summary>So often a hand presses it without a pause. Then it waits for one, or two windows would open each other for ever.</summary>
    public int mostPresses = 2;

    /// <summary>The button comes by itself, and a finger may just be on its way to what it covers.</summary>
    public bool isUnasked;

    public override void Build() => group = SceneObject.Add<CanvasGroup>();

    /// <summary>Something else stands there from now on.</summary>
    /// <param name="waiting">Enough for whoever does not tap on.</param>
    public void For(float seconds, float? waiting = null)
    {
        (end, endForWaiting, waitsForPause) = (Time.Seen + seconds, Time.Seen + (waiting ?? seconds), false);
        Show(isReady: seconds <= 0);
    }

    /// <summary>For a button that has just become ready, which only a hand that taps does not expect.</summary>
    public void ForTapping(float seconds)
    {
        if (Input.IsTapping && end < Time.Seen + seconds)
            For(seconds);
    }

    /// <summary>A press has been taken. Buttons tell it by themselves.</summary>
    public void Count() => (hand, presses) = (Input.TapsSince, hand == Input.TapsSince ? presses + 1 : 1);

    protected override void OnAwake() => SceneObject.Get<Button>()?.Clicked += Count;

    protected override void OnEnabled()
    {
        For(isUnasked || Input.IsTapping ? whenShown : 0);
        waitsForPause = presses >= mostPresses && hand == Input.TapsSince;
        if (waitsForPause)
            Show(isReady: false);
    }

    protected override void OnFrame()
    {
        waitsForPause &= hand == Input.TapsSince;
        // While its screen is on its way in, it takes no press either.
        if (!group.Interactable && !waitsForPause && Time.Seen >= (Input.IsTapping ? end : endForWaiting) && Selectable.CanReach(SceneObject.Parent))
            Show(isReady: true);
    }

    private void Show(bool isReady) => (group.Interactable, group.Alpha) = isReady ? (true, 1) : (false, Faint);
}
