namespace Quorvel.Pinegrove;

/// <summary>The way of an icon over the canvas, from 0 at its start to 1 on arrival.</summary>
public interface IFloatingImageMovement
{
    void SetPositions(Vector2 startPosition, Vector2 endPosition);

    Vector2 GetPosition(float t);

    Vector2 GetScale(float t);
}

/// <summary>An arc that differs a little for each icon.</summary>
public sealed class DefaultFloatingImageMovement(bool scaleDown) : IFloatingImageMovement
{
    private const float Shrinking = 0.7f;

    private Vector3[] points = [];

    public void SetPositions(Vector2 startPosition, Vector2 endPosition) =>
        points = [endPosition, FloatingImageManager.ControlPoint(startPosition), startPosition];

    public Vector2 GetPosition(float t) => Easing.BezierTween(points, t, Easing.Functions.Linear);

    public Vector2 GetScale(float t) =>
        Vector2.One * (scaleDown ? 1 - Shrinking * Easing.Interpolate(t, Easing.Functions.ElasticEaseIn) : 1);
}

/// <summary>The same wide arc each time; the icon comes near half-way.</summary>
public sealed class ObjectCollectFloatingImageMovement : IFloatingImageMovement
{
    private static readonly Vector2 Arc = new(300, 150);

    private Vector3[] points = [];

    public void SetPositions(Vector2 startPosition, Vector2 endPosition) =>
        points = [endPosition, startPosition + Arc, startPosition];

    public Vector2 GetPosition(float t) => Easing.BezierTween(points, t, Easing.Functions.Linear);

    public Vector2 GetScale(float t) => Vector2.One * (1 + MathF.Sin(MathF.PI * t));
}
