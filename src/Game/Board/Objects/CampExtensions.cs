namespace Quorvel.Pinegrove;

public static class CampExtensions
{
    /// <summary>Gives the object its view.</summary>
    public static void AddCampObjectBasePrefab(this GameEntity entity) => entity.AddPrefab("Prefabs/Objects/BaseCampObject");

    /// <summary>The player sees the object off, which loses its view in this frame.</summary>
    public static void TakeLeave(this GameEntity entity)
    {
        if (entity is { hasView: true, view.controller: CampObjectViewController view })
            view.TakeLeave();
    }
}
