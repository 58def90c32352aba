namespace Quorvel.Pinegrove;

public static class DraggingExtensions
{
    /// <summary>Brings the middle of the dragged object under the finger.</summary>
    public static void FollowFinger(this GameEntity entity)
    {
        var point = WorldCamera.Main!.ScreenToWorld(entity.dragging.screenPosition);
        entity.ReplacePosition(entity.hasGridElement ? point - entity.gridElement.PivotOffset() : point);
    }
}
