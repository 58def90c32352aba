namespace Quorvel.Pinegrove;

/// <summary>
/// Holds back presses on the button of its object when it has just come under a resting finger: such a finger means what was there
/// before. Whoever has reached for the button since it came need not wait.
/// </summary>
public sealed class Settling : Behaviour, IPressGuard
{
    /// <summary>A finger that has gone so far has come for the button.</summary>
    private const float Reach = 60;

    private double settled;

    /// <summary>Where its middle was when the button last came. While it still covers that, it has not really moved.</summary>
    private Vector2 place;

    /// <summary>Where the finger was when the button began to come.</summary>
    private Vector2 finger;

    /// <summary>In seconds.</summary>
    public float rest = 0.4f;

    public bool Refuses(SceneObject target, Vector2 point)
    {
        if (Time.UnscaledNow >= settled || Vector2.Distance(point, finger) > Reach)
            return false;
        SceneObject.Get<QuorvelButton>()?.ShakeHead();
        return true;
    }

    protected override void OnEnabled() => Settle();

    protected override void OnFrame()
    {
        if (!Rect.Rect.Contains(Rect.ScreenToLocal(place)))
            Settle();
    }

    private void Settle()
    {
        if (Time.UnscaledNow >= settled)
            finger = Input.Pointer;
        settled = Time.UnscaledNow + rest;
        place = Rect.LocalToScreen(Rect.Rect.Center);
    }
}
