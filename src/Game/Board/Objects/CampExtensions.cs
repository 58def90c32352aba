namespace Quorvel.Pinegrove;

public static class CampExtensions
{
    /// <summary>Gives the object its view.</summary>
    public static void AddCampObjectBasePrefab(this GameEntity entity) => entity.AddPrefab("Prefabs/Objects/BaseCampObject");
}
