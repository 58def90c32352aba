namespace Quorvel.Pinegrove;

/// <summary>One coin may be worth five or fifty, so its counter says how many have come when the first of them arrives.</summary>
public sealed class CounterNews : FloatingImageListener, IAnyCurrencyListener
{
    /// <summary>The words stand between their counter and the next row of buttons, and lie on neither.</summary>
    private const float Below = 54, Rise = 6, Duration = 1.4f;

    /// <summary>Seconds after which no icon is on its way any more. What has come without one is not told.</summary>
    private const float LongestFlight = 4;

    private readonly Subscriptions purse = new();
    private double held;
    private double coming;
    private double lastGain;
    private double told;
    private bool hasArrived;

    private Label words = null!;

    /// <summary>What comes out of a chest is told when the counters can be seen again.</summary>
    private static bool IsHidden => UIManager.Instance!.IsOpen(UIIDs.Popups.CONVERSATION_REWARD);

    public override void Build()
    {
        words = Kit.TextAt(SceneObject, TextLook.Outlined(36), default, new Vector2(240, 60));
        words.Alpha = 0;
    }

    public void OnAnyCurrency(PlayerEntity entity, Dictionary<string, double> dict, Dictionary<string, double> limits)
    {
        var gain = dict.GetValueOrDefault(targetId!) - held;
        held += gain;
        if (gain <= 0)
            return;
        coming += gain;
        lastGain = Time.UnscaledNow;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        held = GameServices.Wallet.GetCurrency(targetId!);
        purse.ListenAll(Contexts.sharedInstance.player, this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        purse.Clear();
    }

    protected override void OnReached() => hasArrived = true;

    protected override void OnFrame()
    {
        if (!hasArrived && coming == 0 || IsHidden)
            return;
        if (!hasArrived)
        {
            if (Time.UnscaledNow >= lastGain + LongestFlight)
                coming = 0;
            return;
        }
        hasArrived = false;
        if (coming < 1)
            return;
        told = Math.Floor(coming) + (words.Alpha > 0 ? told : 0);
        coming = 0;
        words.Text = "+" + Constants.UI.SpriteTags.FormatCurrency(targetId!, told);
        Tween.CancelAll(words.SceneObject);
        Tween.Value(0, 1, Duration, progress =>
        {
            words.Rect.AnchoredPosition = new Vector2(0, Rise * progress - Below);
            words.Alpha = MathF.Min(1, 4 * (1 - progress));
        }, words.SceneObject);
    }
}
