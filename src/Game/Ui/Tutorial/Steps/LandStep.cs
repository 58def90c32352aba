namespace Quorvel.Pinegrove;

/// <summary>Shows where mist lifts: the view goes there, and a ribbon tells which it is.</summary>
internal static class LandStep
{
    /// <summary>Cells that cost nothing. They are all cleared in one moment, so while the first goes the others are still there.</summary>
    private static readonly Matcher<GameEntity> Lifting =
        GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.Unlockable).NoneOf(GameMatcher.FogClearRequirement);

    /// <summary>How much of the window the ribbon takes from above, with what hangs from it.</summary>
    public static float LowerEdge => Middle + 150;

    /// <summary>The ribbon's own middle, from above. It covers no card.</summary>
    private static float Middle => Screen.IsWide ? 90 : Rail.Height + 54;

    private static GameContext Game => Contexts.sharedInstance.game;

    /// <summary>A single cell that was bought is no news.</summary>
    public static void Build(SceneObject step)
    {
        if (Game.GetGroup(Lifting).GetEntities() is not [var first, ..])
            return;
        var tiles = Game.GetEntitiesWithLockedTile(first.lockedTile.fogIndex);
        Game.cameraEntity!.GlideToShow(tiles.Select(static tile => tile.gridElement.AreaInWorld()).Aggregate(static (land, cell) => land.Union(cell)));
        var news = first.isPremiumLandTile ? "All yours!" : $"Mist {first.lockedTile.fogIndex} lifts!";
        var (ribbon, _) = Kit.Ribbon(HintBuilder.Room(step, delay: 0.5f), news, 700);
        ribbon.SceneObject.Add<BoardNews>();
        ribbon.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -Middle));
        if (Array.Exists(tiles, static tile => tile.hasFogClearRequirement))
        {
            var plate = Kit.Framed(ribbon.SceneObject, Frame.Pill, new Vector2(480, 76));
            plate.Rect.AnchoredPosition = new Vector2(0, -104);
            Kit.Text(plate.SceneObject, TextLook.Outlined(35), "Tap the rest to clear it.").Rect.Stretch(bottom: 6);
        }
    }
}
