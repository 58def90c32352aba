namespace Quorvel.Pinegrove;

/// <summary>Tells for how long no finger has touched the screen and no mouse has moved.</summary>
internal sealed class RestingHand
{
    private Vector2 place = Input.Pointer;

    public float Seconds { get; private set; }

    /// <summary>For every frame.</summary>
    /// <param name="counts">Without it the hand begins to rest anew.</param>
    public void Watch(bool counts = true)
    {
        Seconds = counts && Input.Fingers.Count == 0 && Input.Pointer == place ? Seconds + Time.DeltaTime : 0;
        place = Input.Pointer;
    }
}
