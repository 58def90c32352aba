namespace Quorvel.Pinegrove;

/// <summary>Lets a swell of the mist drift to and fro, so slowly that one hardly sees it move.</summary>
public sealed class DriftingWisp : Behaviour
{
    private const float Reach = 0.16f;
    private const float RoundTrip = 26;

    /// <summary>All take their small steps together, so that the window rests in between.</summary>
    private const int StepsInSecond = 3;

    private long step;
    private Vector2 home;

    /// <summary>The middle of its way. Things that stand in the mist stay there.</summary>
    public void Settle(Vector2 place, bool drifts)
    {
        (home, Enabled) = (place, drifts);
        Drift();
    }

    protected override void OnFrame()
    {
        if (step != (step = (long)(Time.Now * StepsInSecond)))
            Drift();
    }

    private void Drift()
    {
        var drift = MathF.Sin((float)(Time.Now / RoundTrip % 1) * MathF.Tau + home.x * 9 + home.y * 5);
        Transform.LocalPosition = home + new Vector2(Enabled ? Reach * drift : 0, 0);
    }
}
