namespace Quorvel.Pinegrove;

public static class IncomingItemExtensions
{
    /// <summary>Lets an object without a place on the board wait for one, without a view.</summary>
    public static void AddToIncomingItems(this GameEntity entity)
    {
        entity.isIncomingItem = true;
        if (entity.hasView)
            entity.isDestroyView = true;
    }
}
