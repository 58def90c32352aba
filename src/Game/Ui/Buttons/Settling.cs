namespace Quorvel.Pinegrove;

/// <summary>
/// Lets the button of its object rest where it has just come to: a finger that is there already means what was there
/// before. Whoever has reached for the button since it came need not wait.
/// </summary>
public sealed class Settling : Behaviour
{
    /// <summary>A finger that has gone so far has come for the button.</summary>
    private const float Reach = 60;

    private Button button = null!;
    private double settled;
    private Vector2 place;

    /// <summary>Where the finger was when the button began to come.</summary>
    private Vector2 finger;

    /// <summary>In seconds.</summary>
    public float rest = 0.4f;

    protected override void OnAwake() => button = SceneObject.Need<Button>();

    protected override void OnEnabled() => Settle();

    protected override void OnFrame()
    {
        var now = Rect.LocalToScreen(Vector2.Zero);
        if (Vector2.Distance(now, place) > 1)
            Settle();
        place = now;
        button.Interactable = Time.UnscaledNow >= settled || Vector2.Distance(Input.Pointer, finger) > Reach;
    }

    private void Settle()
    {
        if (Time.UnscaledNow >= settled)
            finger = Input.Pointer;
        settled = Time.UnscaledNow + rest;
        button.Interactable = false;
    }
}
