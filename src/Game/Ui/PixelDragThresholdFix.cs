namespace Quorvel.Pinegrove;

/// <summary>Lets a finger stray as far on the screens as on the board before a press becomes a drag.</summary>
public sealed class PixelDragThresholdFix : Behaviour
{
    public int referenceDPI = 100;
    public float referencePixelDrag = 20;

    protected override void OnStart() =>
        Pointers.DragDistance = MathF.Round(referencePixelDrag * (InputSystem<GameEntity>.GetScreenDpi() / referenceDPI));
}
