namespace Hollowmarch.Engine;

/// <summary>
/// A window onto larger content that fingers and the wheel move, with inertia and soft ends. Put a <see cref="Mask"/>
/// on the same object.
/// </summary>
public sealed class ScrollArea : Behaviour, IPointerDown, IDrag
{
    private const float WheelStep = 220;
    private const float Friction = 4;      // a thrown list loses this share of its speed each second, over and over
    private const float ReturnSpeed = 14;  // how fast it comes back from beyond its ends
    private const float Give = 0.45f;      // how much a finger still moves it beyond its ends

    private Vector2 speed;
    private Vector2 wheelLeft;
    private Vector2 remainder;
    private bool held;

    /// <summary>The object that moves; it stands below this one.</summary>
    public RectTransform? Content { get; set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    /// <summary>How far the content is scrolled: 0 shows its left and upper end, 1 the right and lower one.</summary>
    public Vector2 Progress
    {
        get
        {
            var (min, max) = Limits;
            var place = Place;
            return new Vector2(Share(max.x - place.x, max.x - min.x), Share(place.y - min.y, max.y - min.y));
        }
        set
        {
            Stop();
            var (min, max) = Limits;
            Place = new Vector2(max.x - (max.x - min.x) * value.x, min.y + (max.y - min.y) * value.y);
        }
    }

    /// <summary>Scrolls just so far that all of an object inside the content is seen.</summary>
    public void Reveal(RectTransform target, float margin = 20)
    {
        if (Content == null)
            return;
        Stop();
        var window = Rect.Rect;
        var area = target.Rect.Grow(margin);
        var (min, max) = (ToWindow(target, area.Min), ToWindow(target, area.Max));
        var shift = new Vector2(
            MathF.Max(0, window.X - min.x) - MathF.Max(0, max.x - window.XMax),
            MathF.Max(0, window.Y - min.y) - MathF.Max(0, max.y - window.YMax));
        Place = Clamped(Place + Allowed(shift));
    }

    public void OnPointerDown(PointerEvent pointer) => Hold();

    public void OnDragStarted(PointerEvent pointer) => Hold();

    public void OnDrag(PointerEvent pointer)
    {
        var move = Allowed(pointer.Delta);
        var place = Place;
        var beyond = place - Clamped(place);
        Place = place + new Vector2(beyond.x == 0 ? move.x : move.x * Give, beyond.y == 0 ? move.y : move.y * Give);
        var now = move / MathF.Max(Time.UnscaledDeltaTime, 0.001f);
        speed = Vector2.Lerp(speed, now, 0.5f);
    }

    public void OnDragEnded(PointerEvent pointer) => held = false;

    /// <summary>Moves the content by notches of the wheel.</summary>
    internal void Turn(float notches) =>
        wheelLeft += Vertical ? new Vector2(0, -notches * WheelStep) : new Vector2(notches * WheelStep, 0);

    protected override void OnLateFrame()
    {
        if (Content == null)
            return;
        var seconds = MathF.Min(Time.UnscaledDeltaTime, 0.1f);
        if (held)
        {
            // A finger that rests before it lets go does not throw.
            held = IsStillDown();
            speed *= MathF.Exp(-12 * seconds);
            return;
        }
        var place = Place;
        var target = Clamped(place);
        if (wheelLeft != Vector2.Zero)
        {
            var step = wheelLeft * (1 - MathF.Exp(-16 * seconds));
            wheelLeft = wheelLeft.LengthSquared() < 1 ? Vector2.Zero : wheelLeft - step;
            Place = Clamped(place + step);
            return;
        }
        if (speed == Vector2.Zero && Vector2.Distance(place, target) < 0.05f)
            return;
        var next = place + speed * seconds;
        speed *= MathF.Exp(-Friction * seconds);
        if (speed.LengthSquared() < 100)
            speed = Vector2.Zero;
        var limit = Clamped(next);
        if (limit != next)
        {
            next = limit + (next - limit) * MathF.Exp(-ReturnSpeed * seconds);
            speed *= MathF.Exp(-ReturnSpeed * seconds);
            if (Vector2.Distance(next, limit) < 0.5f)
                next = limit;
        }
        Place = next;
    }

    private static bool IsStillDown()
    {
        foreach (var finger in Input.Fingers)
        {
            if (finger.Phase != FingerPhase.Up)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Where the content is. It is shown at the nearest whole pixel, which keeps its texts and frames sharp on the way;
    /// the rest is remembered, or slow movements would stand still.
    /// </summary>
    private Vector2 Place
    {
        get => Content == null ? default : Content.AnchoredPosition + remainder;
        set
        {
            if (Content == null)
                return;
            var shown = new Vector2(WholePixels(value.x), WholePixels(value.y));
            remainder = value - shown;
            Content.AnchoredPosition = shown;
        }
    }

    private static float WholePixels(float length) => MathF.Round(length * Screen.PixelsPerUnit) / Screen.PixelsPerUnit;

    /// <summary>The least and greatest places at which the content still fills the window; short content stays at its start.</summary>
    private (Vector2 Min, Vector2 Max) Limits
    {
        get
        {
            if (Content == null)
                return default;
            var (window, size) = (Rect.Rect, Content.Rect);
            var corner = (Vector2)Content.LocalPosition;
            var offset = Place - corner; // from the place relative to this object's pivot to the anchored one
            var right = window.X - size.X + offset.x;
            var top = window.YMax - size.YMax + offset.y;
            var spare = Vector2.Max(Vector2.Zero, size.Size - window.Size);
            return (new Vector2(right - spare.x, top), new Vector2(right, top + spare.y));
        }
    }

    private Vector2 Clamped(Vector2 place)
    {
        var (min, max) = Limits;
        return new Vector2(
            Horizontal ? Math.Clamp(place.x, min.x, max.x) : place.x,
            Vertical ? Math.Clamp(place.y, min.y, max.y) : place.y);
    }

    private Vector2 Allowed(Vector2 move) => new(Horizontal ? move.x : 0, Vertical ? move.y : 0);

    private Vector2 ToWindow(RectTransform from, Vector2 point) => Rect.RootToLocal(from.LocalToRoot(point));

    private void Hold()
    {
        Stop();
        held = true;
    }

    private void Stop() => speed = wheelLeft = remainder = Vector2.Zero;

    private static float Share(float part, float whole) => whole > 0 ? Math.Clamp(part / whole, 0f, 1f) : 0;
}
