namespace Quorvel.Pinegrove;

/// <summary>Turns what the fingers do into entities that the board's systems read in the same frame. It follows one finger at a time.</summary>
public sealed class InputController : Behaviour
{
    /// <summary>Screen units by which two fingers have to move to change the zoom by 1.</summary>
    private const float PinchDistance = 200;

    private readonly InputContext context = Contexts.sharedInstance.input;
    private Finger? inputFinger;
    private Func<bool> isOverGUI = static () => false;

    protected override void OnEnabled() => Input.Arrived += OnInput;

    protected override void OnDisabled() => Input.Arrived -= OnInput;

    private void OnInput()
    {
        foreach (var finger in Input.Fingers)
        {
            if (finger.Phase == FingerPhase.Down)
                OnFingerDown(finger);
            else if (finger.Phase == FingerPhase.Held || finger.Position != finger.PreviousPosition)
                OnFingerSet(finger);
            if (finger.HasEnded)
                OnFingerUp(finger);
        }
        OnGesture(Input.Fingers);
    }

    private void OnFingerDown(Finger finger)
    {
        if (inputFinger != null)
            return;
        inputFinger = finger;
        isOverGUI = () => finger.IsOverScreens;
        CreateInputEntity(finger).isFingerDown = true;
    }

    private void OnFingerSet(Finger finger)
    {
        if (finger == inputFinger)
            CreateInputEntity(finger).isFingerSet = true;
    }

    private void OnFingerUp(Finger finger)
    {
        if (finger != inputFinger)
            return;
        inputFinger = null;
        // A lost finger lets go of nothing. That it is gone, the systems see by themselves.
        if (finger.Phase == FingerPhase.Up)
            CreateInputEntity(finger).isFingerUp = true;
    }

    private void OnGesture(IReadOnlyList<Finger> fingers)
    {
        if (fingers is not [var first, var second] || first.IsOverScreens || second.IsOverScreens)
            return;
        var previous = Vector2.Distance(first.PreviousPosition, second.PreviousPosition);
        var current = Vector2.Distance(first.Position, second.Position);
        context.CreateEntity().AddFingerPinch((previous - current) / PinchDistance);
    }

    private InputEntity CreateInputEntity(Finger finger)
    {
        var entity = context.CreateEntity();
        entity.AddFinger(finger.Position, WorldCamera.Main!.ScreenToWorld(finger.Position), isOverGUI, null);
        return entity;
    }
}
