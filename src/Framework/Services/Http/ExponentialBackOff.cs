namespace Quorvel.Framework;

/// <summary>Growing intervals in milliseconds for callers that try again. Nothing uses it yet.</summary>
public sealed class ExponentialBackOff(
    int initialInterval = ExponentialBackOff.DefaultInitialInterval,
    int maxInterval = ExponentialBackOff.DefaultMaxInterval,
    float multiplier = ExponentialBackOff.DefaultMultiplier)
{
    public const int DefaultInitialInterval = 500;
    public const int DefaultMaxInterval = 3_600_000;
    public const float DefaultMultiplier = 4;

    private readonly int _maxInterval = maxInterval;
    private readonly float _multiplier = multiplier;
    private int _currentInterval = initialInterval;

    public int Next()
    {
        var interval = _currentInterval;
        _currentInterval = Math.Min(_maxInterval, (int)MathF.Floor(_multiplier * _currentInterval));
        return interval;
    }
}
