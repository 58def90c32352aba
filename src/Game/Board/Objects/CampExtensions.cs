namespace Quorvel.Pinegrove;

public static class CampExtensions
{
    /// Gives the object its view.
    public static void AddCampObjectBasePrefab(this GameEntity entity) => entity.AddPrefab("Prefabs/Objects/BaseCampObject");
}
