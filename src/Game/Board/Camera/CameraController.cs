namespace Quorvel.Pinegrove;

/// <summary>Keeps the camera where its entity says, and knows what the game is showing.</summary>
public sealed class CameraController : Behaviour, IViewController, IPositionListener, IEntityListener
{
    public Vector3 position => Transform.Position;

    public SceneObject sceneObject => SceneObject;

    /// <summary>None while the view is the player's.</summary>
    internal Glimpse? Glimpse { get; set; }

    public void Show(GameEntity entity) { }

    public void ResetView() { }

    public void OnPosition(GameEntity entity, Vector3 value) => Transform.Position = value;
}
