namespace Quorvel.Pinegrove;

internal static class BubbleExtensions
{
    /// The bubble goes, and another object takes its place.
    public static GameEntity? ReplaceBubble(this GameEntity bubble, string objectId)
    {
        bubble.RemoveFromGrid();
        if (bubble.hasGridElement)
            bubble.RemoveGridElement();
        bubble.isDestroyed = true;
        return GameServices.Entity.CreateCampObject(objectId, bubble.position.value, isDead: false, spawnInIncomingItems: false);
    }
}
