/*
 * Mirrors its object to face the way it moves, judging by the positions OnPosition receives.
 */
namespace Quorvel.Pinegrove;

/// <summary>A figure looks where it walks. Nothing shows it yet.</summary>
public sealed class MinionViewController : Behaviour, ICampObjectView, IPositionListener
{
    private const float ShortestStep = 0.1f;

    private Vector2 previousPosition;

    public void OnPosition(GameEntity entity, Vector3 value)
    {
        var step = (Vector2)value - previousPosition;
        // Steps up to 0.1 leave previousPosition unchanged, so slow movement adds up until it
        // counts.
        if (entity.hasDragging || step.LengthSquared() <= ShortestStep * ShortestStep)
            return;
        previousPosition = value;
        Transform.LocalScale = new Vector3(step.x < 0 ? -1 : 1, 1, 1);
    }
}
