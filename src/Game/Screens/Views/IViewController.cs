namespace Quorvel.Pinegrove;

/// <summary>The behaviour at the root of a view object: it shows one entity at a time and goes back to the pool.</summary>
public interface IViewController
{
    Vector3 position { get; }

    SceneObject sceneObject { get; }

    void Show(GameEntity entity);

    void ResetView();
}
