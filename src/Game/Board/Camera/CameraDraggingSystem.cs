using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Moves the view with the finger that holds the ground, and lets it glide on after a swift pull.</summary>
public sealed class CameraDraggingSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    public const float INTERPOLATION_SPEED = 12.5f;

    /// <summary>The glide is measured in frames of this length and looks the same at every frame rate.</summary>
    private const float FramesPerSecond = 60;
    private const float InertiaDivisor = 1.1f;

    /// <summary>Slower pulls do not glide on, and a glide that has become so slow ends: who has let go wants to press something soon.</summary>
    private const float InertiaThreshold = 0.05f;
    private const float SlackDivisor = 1.25f;

    /// <summary>Beyond the edge further pulls change nothing, or many of them would show the end of the world.</summary>
    private static readonly Vector2 FarthestPull = new(8, 8);

    /// <summary>For so many seconds a pull is still meant for the thing that has stood there.</summary>
    private const double TimeToNotice = 0.5;

    /// <summary>When each cell was last left by a thing.</summary>
    private readonly Dictionary<Vector2Int, double> leftCells = [];

    private bool isDragging;
    private Vector2 lastFinger;
    private Vector2 worldDelta;

    /// <summary>Where the drag would have brought the view by now if the stage had no bounds.</summary>
    private Vector2? wanted;

    /// <summary>
    /// How far an earlier drag had pulled beyond what the view shows. It melts away under the finger, so that the view
    /// neither jumps nor makes the player pull all the way back.
    /// </summary>
    private Vector2 slack;

    /// <summary>The view follows the finger softly instead of sticking to it.</summary>
    [TerminalProperty("camera_interp")]
    public static bool CameraInterpolation { get; set; }

    protected override bool Filter => gameContext.IsCameraFree();

    private GameEntity Camera => gameContext.cameraEntity!;

    protected override void AfterInitialize()
    {
        CameraInterpolation = false;
        gameContext.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Empty, GameMatcher.GridElement)).EntityAdded +=
            (_, tile, _, _) => leftCells[tile.gridElement.position] = Time.Now;
    }

    protected override void OnDown(InputEntity input)
    {
        worldDelta = Vector2.Zero;
        isDragging = GetObject(input.finger.worldPosition, static entity => entity.isDraggable) == null && !IsMeantForThing(input.finger.worldPosition);
        lastFinger = SeenFromCamera(input);
        // Whoever else moved the view in the meantime asked for a place within the stage.
        if (!Camera.cameraPosition.isFlex)
            wanted = null;
        slack = wanted is { } place ? place - (Vector2)Camera.position.value : Vector2.Zero;
    }

    protected override void OnDrag(InputEntity input)
    {
        if (!isDragging)
            return;
        var finger = SeenFromCamera(input);
        var movement = finger - lastFinger;
        lastFinger = finger;
        var frames = Time.DeltaTime * FramesPerSecond;
        worldDelta = movement / MathF.Max(frames, 0.01f);
        // A tap must leave the view where it is.
        var melted = movement == Vector2.Zero ? Vector2.Zero : slack * (1 - 1 / MathF.Pow(SlackDivisor, frames));
        slack -= melted;
        Move(movement + melted);
    }

    protected override void OnUp(InputEntity input)
    {
        isDragging = false;
        EndSlowGlide();
    }

    protected override void AfterExecute()
    {
        if (!Filter)
        {
            isDragging = false;
            worldDelta = Vector2.Zero;
            wanted = null;
        }
        else if (!isDragging && worldDelta != Vector2.Zero)
        {
            var frames = Time.DeltaTime * FramesPerSecond;
            worldDelta /= MathF.Pow(InertiaDivisor, frames);
            Move(worldDelta * frames);
            EndSlowGlide();
        }
    }

    /// <summary>
    /// A quick hand reaches for what is about to land there or to come out of a merge, or for what has just been given away. It must not
    /// throw the view away.
    /// </summary>
    private bool IsMeantForThing(Vector2 place)
    {
        if (gameContext.Board is not { } board)
            return false;
        var cell = board.Presenter.GetGridPosition(place);
        return board.Get(EntityGrid.OBJECTS, cell, out var thing)
            ? thing.hasMoveToPosition || thing.IsMerging()
            : leftCells.TryGetValue(cell, out var time) && Time.Now - time < TimeToNotice;
    }

    private void EndSlowGlide()
    {
        if (MathF.Max(MathF.Abs(worldDelta.x), MathF.Abs(worldDelta.y)) <= InertiaThreshold)
            worldDelta = Vector2.Zero;
    }

    private void Move(Vector2 movement)
    {
        Vector2 position = Camera.position.value;
        var place = (wanted ?? position) - movement;
        Vector2 edge = CameraBoundsSystem.CheckBounds(Camera, isFlex: false, place);
        place = edge + Vector2.Max(-FarthestPull, Vector2.Min(place - edge, FarthestPull));
        wanted = place;
        var step = CameraInterpolation ? Time.DeltaTime * INTERPOLATION_SPEED : 1;
        var next = position + (place - position) * step;
        Camera.ReplaceCameraPosition(new Vector3(next.x, next.y, Camera.position.value.z), true);
    }

    private Vector2 SeenFromCamera(InputEntity input) => input.finger.worldPosition - Camera.position.value;
}
