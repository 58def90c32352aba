/*
 * Turns the state of fingers into calls on the behaviours of screen objects. Deliver sends a
 * finger that has just come down to Begin, which asks ScreenRay what lies in front and keeps the
 * listening objects in a Press. Later frames find that Press by the finger's id, so the same
 * objects go on hearing the finger wherever it moves. The list of presses is static and outlives
 * the frame; an entry leaves it in End or when Reset empties it.
 */
namespace Hollowmarch.Engine;

/// <summary>
/// Carries fingers, wheel and keys to the screen elements they mean, before any behaviour has its frame.
/// </summary>
public static class Pointers
{
    private const float UsualDragDistance = 20;

    private static readonly List<Press> Presses = [];

    /// <summary>A finger that moves further than this many units is dragging.</summary>
    public static float DragDistance { get; set; } = UsualDragDistance;

    internal static void Deliver()
    {
        foreach (var finger in Input.Fingers)
        {
            if (finger.Phase == FingerPhase.Down)
                Begin(finger);
            else
                Continue(finger);
        }
        if (Input.Wheel != 0)
            ScreenRay.First(Input.Pointer)?.SceneObject.GetInParents<ScrollArea>()?.Turn(Input.Wheel);
        if (Input.KeyPresses.Count > 0)
            Guarded.Call(Selectable.Navigate, "moving the selection by key");
    }

    /// <summary>
    /// Drops the presses without telling their listeners, so a finger that is still held goes
    /// unheard until it comes down again.
    /// </summary>
    internal static void Reset()
    {
        DragDistance = UsualDragDistance;
        Presses.Clear();
        Selectable.Deselect();
    }

    private static void Begin(Finger finger)
    {
        var target = ScreenRay.First(finger.Position)?.SceneObject;
        // A touch on empty space has no target and so deselects too; a touch inside the selected
        // element keeps it.
        if (Selectable.Selected is { } selected && target?.GetInParents<Selectable>() != selected)
            Selectable.Deselect();
        if (target == null)
            return;
        // Each interface is looked up by itself, so a button can take down, up and click while the
        // list around it takes the drag.
        var press = new Press(finger.Id, HolderOf<IPointerDown>(target), HolderOf<IPointerUp>(target), HolderOf<IPointerClick>(target), HolderOf<IDrag>(target));
        Presses.Add(press);
        Tell<IPointerDown>(press.Down, finger, static (listener, pointer) => listener.OnPointerDown(pointer));
    }

    private static void Continue(Finger finger)
    {
        var press = Presses.Find(candidate => candidate.Finger == finger.Id);
        if (press == null)
            return;
        // In the frame in which a drag starts, OnDrag can follow OnDragStarted at once; the last
        // movement is likewise told before the end.
        if (!press.IsDragging && press.Drag != null && finger.HasStrayed)
            StartDrag(press, finger);
        if (press.IsDragging && finger.Position != finger.PreviousPosition)
            Tell<IDrag>(press.Drag, finger, static (listener, pointer) => listener.OnDrag(pointer));
        if (finger.HasEnded)
            End(press, finger);
    }

    /// <summary>A list that is moved takes the press away from the button on which the finger came down.</summary>
    private static void StartDrag(Press press, Finger finger)
    {
        press.IsDragging = true;
        press.Click = null;
        // An object other than the drag's holder hears its release now, and clearing Up keeps End
        // from telling it twice. If one object holds both, its release waits for the finger's end.
        if (press.Up != press.Drag)
        {
            Tell<IPointerUp>(press.Up, finger, static (listener, pointer) => listener.OnPointerUp(pointer));
            press.Up = null;
        }
        Tell<IDrag>(press.Drag, finger, static (listener, pointer) => listener.OnDragStarted(pointer));
    }

    private static void End(Press press, Finger finger)
    {
        // Listeners hear the release first, then a click or the end of a drag, never both, because
        // StartDrag clears Click. A lost finger gives a release but no click.
        Presses.Remove(press);
        Tell<IPointerUp>(press.Up, finger, static (listener, pointer) => listener.OnPointerUp(pointer));
        if (press.Click != null && finger.Phase == FingerPhase.Up && IsClick(press.Click, finger))
            Tell<IPointerClick>(press.Click, finger, static (listener, pointer) => listener.OnPointerClick(pointer));
        if (press.IsDragging)
            Tell<IDrag>(press.Drag, finger, static (listener, pointer) => listener.OnDragEnded(pointer));
    }

    /// <summary>A button that glides, hops or shrinks under a still finger was meant all the same.</summary>
    private static bool IsClick(SceneObject pressed, Finger finger) => !finger.HasStrayed
        || ScreenRay.First(finger.Position) is { } end && HolderOf<IPointerClick>(end.SceneObject) == pressed;

    /// <summary>The nearest object, upwards from the touched one, that listens.</summary>
    private static SceneObject? HolderOf<T>(SceneObject? place) where T : class
    {
        while (place != null && place.Get<T>() == null)
            place = place.Parent;
        return place;
    }

    private static void Tell<T>(SceneObject? holder, Finger finger, Action<T, PointerEvent> tell) where T : class
    {
        // The holder was chosen when the finger came down and may be gone by now; it is null where
        // nobody listened.
        if (!holder.Exists())
            return;
        var pointer = new PointerEvent(finger.Id, finger.Position, finger.Position - finger.PreviousPosition, finger.StartPosition,
            IsLost: finger.Phase == FingerPhase.Lost);
        // Runs over a copy, since a listener may add or remove behaviours. Activity is checked
        // just before each turn, so an earlier listener can still silence a later one.
        foreach (var behaviour in holder.Behaviours.ToArray())
        {
            if (behaviour is not T listener || !behaviour.IsActive)
                continue;
            try
            {
                tell(listener, pointer);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, $"{holder.Path}: {behaviour.GetType().Name}");
            }
        }
    }

    /// <summary>Who hears of a finger from the moment it came down.</summary>
    private sealed class Press(int finger, SceneObject? down, SceneObject? up, SceneObject? click, SceneObject? drag)
    {
        public int Finger => finger;

        public SceneObject? Down => down;

        public SceneObject? Up { get; set; } = up;

        public SceneObject? Click { get; set; } = click;

        public SceneObject? Drag => drag;

        public bool IsDragging { get; set; }
    }
}
