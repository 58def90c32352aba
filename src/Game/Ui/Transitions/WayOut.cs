namespace Quorvel.Pinegrove;

/// <summary>How windows leave the screen: quickly, and never in the way of what the player does next.</summary>
internal static class WayOut
{
    public const float Seconds = 0.12f;

    /// <summary>Windows step back a little.</summary>
    public const float WindowScale = 0.92f;

    public const Easing.Functions Ease = Easing.Functions.QuadraticEaseIn;
}
