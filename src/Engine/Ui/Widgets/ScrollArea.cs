namespace Hollowmarch.Engine;

/// <summary>
/// A window onto taller content that fingers and the wheel move, with inertia and soft ends. Put a <see cref="Mask"/>
/// on the same object.
/// </summary>
public sealed class ScrollArea : Behaviour, IPointerDown, IPointerUp, IDrag
{
    private const float WheelStep = 220;
    private const float Friction = 4;      // a thrown list loses this share of its speed each second, over and over
    private const float ReturnSpeed = 14;  // how fast it comes back from beyond its ends
    private const float Give = 0.45f;      // how much a finger still moves it beyond its ends

    private float speed;
    private float wheelLeft;
    private float remainder;
    private bool held;

    /// <summary>The object that moves; it stands below this one.</summary>
    public RectTransform? Content { get; set; }

    /// <summary>How far the content is scrolled: 0 shows its upper end, 1 the lower one.</summary>
    public float Progress
    {
        get
        {
            var (min, max) = Limits;
            return max > min ? Math.Clamp((Place - min) / (max - min), 0f, 1f) : 0;
        }
        set
        {
            Stop();
            var (min, max) = Limits;
            Place = min + (max - min) * value;
        }
    }

    public void OnPointerDown(PointerEvent pointer) => Hold();

    public void OnPointerUp(PointerEvent pointer) => LetGo(pointer);

    public void OnDragStarted(PointerEvent pointer) => Hold();

    public void OnDrag(PointerEvent pointer)
    {
        var move = pointer.Delta.y;
        var place = Place;
        Place = place + (place == Clamped(place) ? move : move * Give);
        var now = move / MathF.Max(Time.UnscaledDeltaTime, 0.001f);
        speed = (speed + now) / 2;
    }

    public void OnDragEnded(PointerEvent pointer) => LetGo(pointer);

    /// <summary>Moves the content by notches of the wheel.</summary>
    internal void Turn(float notches) => wheelLeft -= notches * WheelStep;

    /// <summary>What is hidden under the finger hears no more of it.</summary>
    protected override void OnDisabled() => held = false;

    protected override void OnLateFrame()
    {
        if (Content == null)
            return;
        var seconds = MathF.Min(Time.UnscaledDeltaTime, 0.1f);
        if (held)
        {
            // A finger that rests before it lets go does not throw.
            speed *= MathF.Exp(-12 * seconds);
            return;
        }
        var place = Place;
        var target = Clamped(place);
        if (wheelLeft != 0)
        {
            var step = wheelLeft * (1 - MathF.Exp(-16 * seconds));
            wheelLeft = MathF.Abs(wheelLeft) < 1 ? 0 : wheelLeft - step;
            Place = Clamped(place + step);
            return;
        }
        if (speed == 0 && MathF.Abs(place - target) < 0.05f)
            return;
        var next = place + speed * seconds;
        speed *= MathF.Exp(-Friction * seconds);
        if (MathF.Abs(speed) < 10)
            speed = 0;
        var limit = Clamped(next);
        if (limit != next)
        {
            next = limit + (next - limit) * MathF.Exp(-ReturnSpeed * seconds);
            speed *= MathF.Exp(-ReturnSpeed * seconds);
            if (MathF.Abs(next - limit) < 0.5f)
                next = limit;
        }
        Place = next;
    }

    /// <summary>
    /// Where the content is. It is shown at the nearest whole pixel, which keeps its texts and frames sharp on the way;
    /// the rest is remembered, or slow movements would stand still.
    /// </summary>
    private float Place
    {
        get => Content == null ? 0 : Content.AnchoredPosition.y + remainder;
        set
        {
            if (Content == null)
                return;
            var shown = MathF.Round(value * Screen.PixelsPerUnit) / Screen.PixelsPerUnit;
            remainder = value - shown;
            Content.AnchoredPosition = new Vector2(Content.AnchoredPosition.x, shown);
        }
    }

    /// <summary>The least and greatest places at which the content still fills the window; short content stays at its start.</summary>
    private (float Min, float Max) Limits
    {
        get
        {
            if (Content == null)
                return default;
            var (window, area) = (Rect.Rect, Content.Rect);
            var offset = Place - Content.LocalPosition.y; // from the place relative to this object's pivot to the anchored one
            var top = window.YMax - area.YMax + offset;
            return (top, top + MathF.Max(0, area.Height - window.Height));
        }
    }

    private float Clamped(float place)
    {
        var (min, max) = Limits;
        return Math.Clamp(place, min, max);
    }

    private void Hold()
    {
        Stop();
        held = true;
    }

    private void LetGo(PointerEvent pointer)
    {
        held = false;
        if (pointer.IsLost)
            Stop();
    }

    private void Stop() => speed = wheelLeft = remainder = 0;
}
