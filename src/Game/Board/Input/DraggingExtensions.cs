namespace Quorvel.Pinegrove;

public static class DraggingExtensions
{
    /// <summary>Takes the object into the hand, which the finger moves from now on.</summary>
    public static void PickUp(this GameEntity entity)
    {
        entity.isPickUp = true;
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.OBJECT_PICKED_UP);
    }

    /// <summary>Brings the middle of the dragged object under the finger.</summary>
    public static void FollowFinger(this GameEntity entity)
    {
        var point = WorldCamera.Main!.ScreenToWorld(entity.dragging.screenPosition);
        entity.ReplacePosition(entity.hasGridElement ? point - entity.gridElement.PivotOffset() : point);
    }
}
