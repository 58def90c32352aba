namespace Quorvel.Pinegrove;

/// <summary>One coin may be worth five or fifty, so its counter says how many have come when the first of them arrives.</summary>
public sealed class CounterNews : FloatingImageListener, IAnyCurrencyListener
{
    /// <summary>The words stand between their counter and the next row of buttons, and lie on neither.</summary>
    private const float Below = 54, Rise = 6, Duration = 1.4f;

    private readonly Subscriptions purse = new();
    private double held;
    private double coming;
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

    /// <summary>What comes without an icon, like the clock's energy, is not told, nor what an undone sale takes back while its icons fly.</summary>
    public void OnAnyCurrency(PlayerEntity entity, Dictionary<string, double> dict, Dictionary<string, double> limits)
    {
        var gain = dict.GetValueOrDefault(targetId!) - held;
        held += gain;
        if (gain > 0 == FloatingImageManager.Instance!.IsFlyingTo(targetId))
            coming = Math.Max(0, coming + gain);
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
        if (!hasArrived || IsHidden)
            return;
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
