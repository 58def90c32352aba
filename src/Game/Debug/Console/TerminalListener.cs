using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Opens and closes the console: by Tab, or by three quick taps into a corner where no button lies. It only listens, so
/// whatever lies there gets the taps as well.
/// </summary>
public sealed class TerminalListener : Behaviour
{
    private const float Size = 110;
    private const float tripleTapTime = 0.5f;

    private float timer;
    private int tapCount;
    private SceneObject[] embers = [];

    public override void Build()
    {
        SceneObject.Add<Canvas>().Order = DebugSheet.Order + 1;
        embers = [Ember(SceneObject), Ember(SceneObject)];
    }

    protected override void OnFrame()
    {
        if (Input.KeyPressed(Key.Tab))
            Terminal.Instance.Toggle();
        foreach (var finger in Input.Fingers)
        {
            if (finger.Phase == FingerPhase.Down && IsInCorner(finger.Position))
                Tap();
        }
        if (timer > 0 && (timer -= Time.UnscaledDeltaTime) <= 0)
            Forget();
    }

    private static SceneObject Ember(SceneObject corner)
    {
        var ember = Kit.Box(corner, "Ember", new Vector2(18, 18));
        ember.Add<RoundedBox>(static dot => (dot.Color, dot.Radius) = (Color.FromHex("ffb02e"), 9));
        ember.SetActive(false);
        return ember;
    }

    /// <summary>Below on the left, or above in a wide window.</summary>
    private static bool IsInCorner(Vector2 point) =>
        point.x < Size && (IsAbove ? point.y > Screen.Height - Size : point.y < Size);

    private static bool IsAbove => Screen.IsWide;

    private void Tap()
    {
        if (timer <= 0)
            timer = tripleTapTime;
        if (++tapCount == 3)
        {
            Terminal.Instance.Toggle();
            Forget();
            return;
        }
        var ember = embers[tapCount - 1];
        ember.Rect.PlaceAt(new Vector2(0, IsAbove ? 1 : 0), ember.Rect.SizeDelta, new Vector2(40 * tapCount, IsAbove ? -30 : 30));
        ember.SetActive(true);
    }

    private void Forget()
    {
        timer = 0;
        tapCount = 0;
        foreach (var ember in embers)
            ember.SetActive(false);
    }
}
