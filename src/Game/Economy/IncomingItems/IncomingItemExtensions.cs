namespace Quorvel.Pinegrove;

public static class IncomingItemExtensions
{
    /// <summary>Lets an object without a place on the board wait for one, without a view.</summary>
    public static void AddToIncomingItems(this GameEntity entity)
    {
        entity.isIncomingItem = true;
        // Also the view that a new one gets only at the end of this frame.
        entity.isDestroyView = entity.hasPrefab;
    }
}
