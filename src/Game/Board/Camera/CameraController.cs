namespace Quorvel.Pinegrove;

/// <summary>Keeps the camera where its entity says.</summary>
public sealed class CameraController : Behaviour, IViewController, IPositionListener, IEntityListener
{
    public Vector3 position => Transform.Position;

    public SceneObject sceneObject => SceneObject;

    public void Show(GameEntity entity) { }

    public void ResetView() { }

    public void OnPosition(GameEntity entity, Vector3 value) => Transform.Position = value;
}
