using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>One coin may be worth five or fifty, so its counter says how many have come when the first of them arrives.</summary>
public sealed class CounterNews : FloatingImageListener
{
    private const float Below = 74, Time = 1.4f;

    private Label words = null!;
    private double known;
    private double gained;

    public static void Build(SceneObject counter, string currency)
    {
        var words = Kit.TextAt(counter, TextLook.Outlined(42), default, new Vector2(240, 60));
        words.Alpha = 0;
        counter.Add<CounterNews>(news => (news.words, news.targetId) = (words, currency));
    }

    protected override void OnFrame()
    {
        if (FloatingImageManager.Instance?.CountFlying(targetId!) is null or 0)
            known = GameServices.Wallet.GetCurrency(targetId!);
    }

    protected override void OnReached()
    {
        var owned = GameServices.Wallet.GetCurrency(targetId!);
        var more = Math.Floor(owned - known);
        known = owned;
        if (more < 1)
            return;
        gained = words.Alpha > 0 ? gained + more : more;
        words.Text = string.Create(CultureInfo.InvariantCulture, $"+{Constants.UI.SpriteTags.GetCurrencyRichText(targetId!)}{gained}");
        // In a tall window the cards hang below the counters.
        var place = new Vector2(0, UIManager.Instance!.IsBoardCovered ? -Below : MathF.Min(-Below, CurrencyPanel.Height / 2 - 40 - Rail.Height / WideWindowScale.OfPanels));
        Tween.CancelAll(words.SceneObject);
        words.Alpha = 1;
        Tween.Value(0, 1, Time, t =>
        {
            words.Rect.AnchoredPosition = place + new Vector2(0, 30 * t);
            words.Alpha = MathF.Min(1, 4 * (1 - t));
        }, words.SceneObject);
    }
}
