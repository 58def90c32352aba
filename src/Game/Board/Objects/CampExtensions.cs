namespace Quorvel.Pinegrove;

public static class CampExtensions
{
    /// <summary>Gives the object its view.</summary>
    public static void AddCampObjectBasePrefab(this GameEntity entity) => entity.AddPrefab("Prefabs/Objects/BaseCampObject");

    /// <summary>The object as the player sees it, if it is seen.</summary>
    public static CampObjectViewController? FindView(this GameEntity entity) =>
        entity.hasView ? entity.view.controller as CampObjectViewController : null;

    /// <summary>Shows the player what has just come to hand. What cannot be tapped leaves the selection as it is.</summary>
    public static void Select(this GameEntity entity)
    {
        if (!entity.isTappable)
            return;
        Contexts.sharedInstance.game.selectedCampObjectEntity?.RemoveSelectedCampObject();
        entity.AddSelectedCampObject(false);
    }
}
