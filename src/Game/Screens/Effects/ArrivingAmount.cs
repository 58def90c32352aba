namespace Quorvel.Pinegrove;

/// <summary>Counts up while the icons of an amount arrive, and not before the first one does.</summary>
/// <param name="targetId">Where they fly to.</param>
public sealed class ArrivingAmount(string targetId)
{
    private double? known;
    private double onTheWay;

    public string TargetId => targetId;

    public bool HasArrived => onTheWay == 0;

    private int Icons => FloatingImageManager.Instance?.CountFlying(targetId) ?? 0;

    /// <summary>What has arrived of the amount that the player owns.</summary>
    public double Of(double owned)
    {
        owned -= FloatingImageManager.Instance?.Chest.AmountOf(targetId) ?? 0;
        onTheWay = Icons > 0 ? onTheWay + Math.Max(0, owned - known ?? 0) : 0;
        known = owned;
        // In whole steps, as one counts.
        return owned - Math.Floor(Math.Min(onTheWay, Math.Max(owned, 0)));
    }

    /// <summary>One more icon has arrived, and its part of the amount with it.</summary>
    /// <param name="owned">Also what has only just begun to fly.</param>
    public void Arrive(double owned)
    {
        Of(owned);
        onTheWay *= Icons / (Icons + 1.0);
    }
}
