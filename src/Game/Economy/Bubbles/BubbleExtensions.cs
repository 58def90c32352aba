namespace Quorvel.Pinegrove;

internal static class BubbleExtensions
{
    /// <summary>The bubble goes, and another object takes its place.</summary>
    public static GameEntity? ReplaceBubble(this GameEntity bubble, string objectId)
    {
        bubble.RemoveFromGrid();
        if (bubble.hasGridElement)
            bubble.RemoveGridElement();
        bubble.isDestroyed = true;
        return GameServices.Entity.CreateCampObject(objectId, bubble.position.value, isDead: false, spawnInIncomingItems: false);
    }
}
