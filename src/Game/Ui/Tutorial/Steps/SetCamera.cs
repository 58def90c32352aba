using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Shows the place that a step speaks of, and can return when the step goes.</summary>
public sealed class SetCamera : Behaviour, ITutorialStep
{
    /// <summary>Frames after which what the step speaks of has its place.</summary>
    private const int Delay = 2;

    private Routine? pending;
    private Vector2? backPosition;
    private float backZoom;

    public enum TargetType
    {
        Position = 0,
        ObjectId = 1,
    }

    public TargetType targetType;

    /// <summary>The first such object on the board. The view stays where it is when there is none.</summary>
    public string objectId = "";
    public Vector2 position;
    public float zoom = 0.8f;
    public bool setBack = true;
    public bool animated;
    public float duration = 0.5f;
    public Easing.Functions easingType = Easing.Functions.QuadraticEaseOut;

    private static GameContext Game => Contexts.sharedInstance.game;

    public void Showed(string stepId) => pending = SceneAttachment.AttachCoroutine(Util.PerformAfterFrame(Delay, Show));

    public void Destroyed()
    {
        pending?.Stop();
        if (setBack && backPosition is { } place)
            Move(place, backZoom);
    }

    private void Show()
    {
        if (Game.cameraEntity is not { } camera)
            return;
        (backPosition, backZoom) = (camera.position.value, camera.GetZoom());
        Move(GetTarget(camera), zoom);
    }

    private Vector2 GetTarget(GameEntity camera)
    {
        switch (targetType)
        {
            case TargetType.Position:
                return position;
            case TargetType.ObjectId:
                if (string.IsNullOrEmpty(objectId) || Game.GetEntitiesWithId(objectId) is not [var entity, ..])
                    return camera.position.value;
                Log.Info($"The tutorial shows {objectId} at {entity.position.value}");
                return entity.position.value;
            default:
                throw new InvalidOperationException($"There is no target {targetType}");
        }
    }

    private void Move(Vector2 place, float newZoom)
    {
        if (Game.cameraEntity is not { } camera)
            return;
        if (animated)
            camera.GlideTo(place, newZoom, duration, easingType);
        else
            camera.Show(place, newZoom);
    }
}
