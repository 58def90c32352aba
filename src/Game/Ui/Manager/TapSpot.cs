namespace Quorvel.Pinegrove;

/// <summary>Where somebody has tapped. Taps that follow so soon, and so near, still mean the same thing.</summary>
internal readonly record struct TapSpot(Vector2 Place, double End)
{
    private const float Reach = 40;

    public static TapSpot At(Vector2 place, float seconds) => new(place, Time.UnscaledNow + seconds);

    public bool Covers(Vector2 point) => Time.UnscaledNow < End && Vector2.Distance(point, Place) < Reach;
}
