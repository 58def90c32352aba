namespace Quorvel.Pinegrove;

/// <summary>Counts up while the icons of an amount arrive, and not before the first one does.</summary>
/// <param name="targetId">Where they fly to.</param>
public sealed class ArrivingAmount(string targetId)
{
    private double? known;
    private double onTheWay;

    /// <summary>What has come since the last news.</summary>
    private double gained;

    public string TargetId => targetId;

    public bool HasArrived => onTheWay == 0;

    private int Icons => FloatingImageManager.Instance?.CountFlying(targetId) ?? 0;

    /// <summary>What has arrived of the amount that the player owns.</summary>
    public double Of(double owned)
    {
        owned = Count(owned, isFlying: Icons > 0);
        // In whole steps, as one counts.
        return owned - Math.Floor(Math.Min(onTheWay, Math.Max(owned, 0)));
    }

    /// <summary>One more icon has arrived, and its part of the amount with it.</summary>
    /// <param name="owned">Also what has only just begun to fly.</param>
    /// <returns>With the first icon of an amount the whole of it, and then nothing.</returns>
    public double Arrive(double owned)
    {
        Count(owned, isFlying: true);
        onTheWay *= Icons / (Icons + 1.0);
        var news = gained;
        gained = 0;
        return news;
    }

    /// <returns>What is owned and no longer in a chest.</returns>
    private double Count(double owned, bool isFlying)
    {
        owned -= FloatingImageManager.Instance?.Chest.AmountOf(targetId) ?? 0;
        var more = isFlying ? Math.Max(0, owned - known ?? 0) : 0;
        gained += more;
        onTheWay = isFlying ? onTheWay + more : 0;
        known = owned;
        return owned;
    }
}
