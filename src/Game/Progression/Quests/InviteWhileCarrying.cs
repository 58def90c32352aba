namespace Quorvel.Pinegrove;

/// <summary>What is seen of a task swells while the player carries something that it wants, and most when it would take it.</summary>
public sealed class InviteWhileCarrying : Behaviour
{
    private const float Inviting = 1.05f;
    private const float Taking = 1.15f;

    /// <summary>Size per second.</summary>
    private const float Speed = 1;

    private float size = 1;

    private UITaskEntry task => field ??= SceneObject.GetInParents<UITaskEntry>()!;

    protected override void OnFrame()
    {
        var goal = Contexts.sharedInstance.game.pickUpEntity is not { } held || !task.Wants(held) ? 1
            : DragAndGiveSystem.FindBelowFinger<UITaskEntry>() == task ? Taking : Inviting;
        if (size == goal)
            return;
        size += Math.Clamp(goal - size, -Speed * Time.DeltaTime, Speed * Time.DeltaTime);
        Transform.LocalScale = new Vector3(size, size, 1);
    }
}
