/*
 * Rocks objectContainer towards a target entity and back while a merge is possible.
 * RegisterListeners has to come first, because it stores the entity whose position OnFrame reads.
 * OnPossibleMerge then starts the cycle, OnFrame poses the container by the time elapsed, and
 * OnPossibleMergeRemoved puts it back at rest.
 */
namespace Quorvel.Pinegrove;

/// <summary>An object leans towards the equal one that is held over it, and swells.</summary>
public sealed class PossibleMergeViewController : Behaviour, IEntityListener, IPossibleMergeListener, IPossibleMergeRemovedListener
{
    private const float LongestLean = 0.6f;
    private const float HalfTime = Constants.Game.POSSIBLE_MERGE_ANIMATION_TIME / 2;

    public SceneObject objectContainer = null!;

    private bool hasPossibleMerge;
    private float currentDuration;
    private GameEntity? targetEntity;
    private GameEntity? gameEntity;

    public void RegisterListeners(GameEntity entity)
    {
        gameEntity = entity;
        entity.AddListeners(this);
        hasPossibleMerge = false;
    }

    public void OnPossibleMerge(GameEntity entity, GameEntity target)
    {
        targetEntity = target;
        currentDuration = 0;
        hasPossibleMerge = true;
    }

    public void OnPossibleMergeRemoved(GameEntity entity)
    {
        hasPossibleMerge = false;
        Pose(Vector3.Zero, 1);
    }

    protected override void OnFrame()
    {
        // A target without a position pauses the motion in its present pose.
        if (!hasPossibleMerge || targetEntity is not { hasPosition: true })
            return;
        currentDuration += Time.DeltaTime;
        Vector2 way = targetEntity.position.value - gameEntity!.position.value;
        // Worked out anew in each frame, so the lean follows a moving target. A target 1.5 away
        // gives a lean of 0.6, one 0.4 away a lean of 0.4.
        var animationTargetPosition = way.Normalized() * MathF.Min(way.Length(), LongestLean);
        if (currentDuration <= HalfTime)
        {
            Pose(Easing.Vector3Tween(Vector3.Zero, animationTargetPosition, currentDuration, HalfTime, Easing.Functions.SineEaseIn), Swelling(currentDuration));
        }
        else if (currentDuration < 2 * HalfTime)
        {
            // Counts up from 0 in the second half, so HalfTime - back falls and the swelling
            // shrinks as it grew.
            var back = currentDuration - HalfTime;
            Pose(Easing.Vector3Tween(animationTargetPosition, Vector3.Zero, back, HalfTime, Easing.Functions.SineEaseOut), Swelling(HalfTime - back));
        }
        else
        {
            currentDuration = 0;
            Pose(Vector3.Zero, 1);
        }
    }

    /// <summary>
    /// Gives 1 at time 0 and 1 + MERGE_ANIMATION_SCALE_FACTOR at HalfTime.
    /// </summary>
    private static float Swelling(float time) => 1 + time / HalfTime * Constants.Game.MERGE_ANIMATION_SCALE_FACTOR;

    private void Pose(Vector3 place, float scale)
    {
        objectContainer.Transform.LocalPosition = place;
        objectContainer.Transform.LocalScale = Vector3.One * scale;
    }
}
