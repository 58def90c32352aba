using Hollowmarch.Ecs;

namespace Quorvel.Pinegrove;

/// <summary>Moves the view as far as it takes to see a land that opens. The sign of a land for sale does so by itself.</summary>
public sealed class ShowLandSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlockable).NoneOf(GameMatcher.PremiumLand))
{
    /// <summary>What the villagers' cards and the shelf leave free, as parts of the window.</summary>
    private static readonly Rect FreeInWideWindow = new(0.2f, 0.17f, 0.7f, 0.75f);
    private static readonly Rect FreeInTallWindow = new(0.03f, 0.21f, 0.94f, 0.54f);

    private readonly GameContext gameContext = contexts.game;

    protected override void Execute(List<GameEntity> entities)
    {
        var cell = Vector2.One * EntityService.TileSize;
        var areas = entities.SelectMany(land => gameContext.GetEntitiesWithLockedTile(land.lockedLand.index))
            .Select(tile => Rect.FromCenter(tile.position.value, cell)).ToArray();
        if (areas.Length == 0 || gameContext.cameraEntity is not { } camera)
            return;
        var (land, view) = (areas.Aggregate(static (all, area) => all.Union(area)), camera.camera.comp.View);
        var free = Screen.Width > Screen.Height ? FreeInWideWindow : FreeInTallWindow;
        var seen = new Rect(view.X + free.X * view.Width, view.Y + free.Y * view.Height, free.Width * view.Width, free.Height * view.Height);
        var way = new Vector2(Way(land.X, land.XMax, seen.X, seen.XMax), Way(land.Y, land.YMax, seen.Y, seen.YMax));
        if (way != Vector2.Zero)
            camera.ReplaceCameraTarget(view.Center + way, camera.GetZoom(), Constants.Game.FOCUS_TIME, Easing.Functions.CubicEaseInOut);
    }

    /// <summary>How far the view goes along one axis. It shows the middle of what is too large for it.</summary>
    private static float Way(float min, float max, float seenMin, float seenMax) => max - min > seenMax - seenMin
        ? (min + max - seenMin - seenMax) / 2
        : MathF.Max(max - seenMax, 0) + MathF.Min(min - seenMin, 0);
}
