namespace Quorvel.Pinegrove;

/// <summary>
/// The things on the board that a player works with: those that are tapped for what they give, and those that a villager waits for.
/// For something new the view moves over only as far as they stay in sight.
/// </summary>
internal sealed class Workplace(GameContext game)
{
    private readonly IGroup<GameEntity> objects = game.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement).NoneOf(GameMatcher.DeadObject));

    /// <summary>The farthest place on the way from home to something new at which all is in sight that a player works with at home.</summary>
    public Vector2 GoTowards(GameEntity camera, Vector2 goal, Vector2 home)
    {
        var inUse = objects.GetEntities().Where(IsInUse).AreasInWorld().Where(area => camera.CountHidden([area], home) == 0).ToArray();
        var columns = MathF.Ceiling(Vector2.Distance(goal, home) / EntityService.TileSize);
        for (var place = goal; ; place = camera.Fit(home + (goal - home).Normalized() * (columns * EntityService.TileSize)))
        {
            if (camera.CountHidden(inUse, place) == 0)
                return place;
            columns--;
            if (columns <= 0)
                return home;
        }
    }

    private static bool IsInUse(GameEntity thing) => thing.isRequireEnergy || thing.hasGenerator || Demand.For(thing)?.Quest is { hasCampQuest: true };
}
