namespace Quorvel.Pinegrove;

public static class CampExtensions
{
    /// <summary>
    /// Whether the object is there for whoever reaches for it now. Two may do so at once: one finger holds it, merges it or gives it away, and
    /// another one sells it. So whoever takes an object, or works on it for a price, asks first. Who comes second leaves it alone and pays nothing.
    /// </summary>
    public static bool CanBeTaken(this GameEntity entity) => entity is { IsEnabled: true, isInteractable: true } && !entity.IsMerging();

    /// <summary>Gives the object its view.</summary>
    public static void AddCampObjectBasePrefab(this GameEntity entity) => entity.AddPrefab("Prefabs/Objects/BaseCampObject");
}
