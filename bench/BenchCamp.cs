using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>The running game with 400 objects on 400 cells, all in view, and its head-up display.</summary>
internal sealed class BenchCamp : IDisposable
{
    private static readonly Vector2Int BoardSize = new(16, 25);

    private readonly BenchWindow window;
    private readonly GameEntity dragged;
    private float time;

    /// <param name="isAlive">Fires, sparks, speech and nodding objects, as in every real camp; without them nothing moves.</param>
    /// <param name="mistRows">So many rows of the board lie under mist.</param>
    public BenchCamp(Painter painter, bool isAlive, int mistRows = 0)
    {
        window = new BenchWindow(painter);
        BenchGame.Start();
        while (Contexts.sharedInstance is not { game: { hasGameState: true, gameState.currentState: GameState.Stage, cameraEntity: not null } })
            window.Frame();
        var game = Contexts.sharedInstance.game;
        Clear(game);
        game.CreateEntity().isMergeHint = !isAlive; // as long as there is one hint, no other one comes
        Fill(isAlive, mistRows);
        dragged = game.GetGroup(GameMatcher.CampObject).GetEntities()[0];
        game.cameraEntity!.ReplaceCameraBounds(0, 0, -20, -20, 20, 20, 0.5f, 3);
        WorldCamera.Main!.Size = BoardSize.x * EntityService.TileSize / 2 / WorldCamera.Main.Aspect;
        window.Settle();
        UIManager.Instance!.HideAllPopups(); // the first talk covers the camp
        window.Settle();
        if (!isAlive)
            Still(game);
    }

    public void Rest() => window.Frame();

    /// <summary>An object follows a finger around the middle.</summary>
    public void Drag()
    {
        var (sin, cos) = MathF.SinCos(time += 0.05f);
        dragged.ReplaceDragging(Screen.Size / 2 + new Vector2(cos, sin) * 300);
        dragged.ReplacePosition(new Vector3(cos * 4, sin * 4));
        window.Frame();
    }

    /// <summary>The view goes round the middle.</summary>
    public void Glide()
    {
        var (sin, cos) = MathF.SinCos(time += 0.05f);
        WorldCamera.Main!.Transform.Position = new Vector3(cos, sin);
        window.Frame();
    }

    public void Dispose()
    {
        window.Dispose();
        GameProgram.Reset();
    }

    private void Clear(GameContext game)
    {
        foreach (var entity in game.GetGroup(GameMatcher.AnyOf(GameMatcher.GridElement, GameMatcher.CampObject, GameMatcher.LockedLand)).GetEntities())
            entity.isDestroyed = true;
        window.Frame();
        game.stageGridEntity?.Destroy();
    }

    private static void Fill(bool isAlive, int mistRows)
    {
        GameServices.Entity.CreateCampGrid(BoardSize);
        var kinds = Contexts.sharedInstance.config.GetGroup(ConfigMatcher.AllOf(ConfigMatcher.GridObject, ConfigMatcher.MergeConfig)).GetEntities()
            .Where(record => record.gridObject.size == Vector2Int.One && (isAlive || !MovesByItself(record))).Select(static record => record.id.value).ToArray();
        foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, BoardSize))
        {
            var tile = GameServices.Entity.CreateCampTile((cell.x + cell.y) % 2 == 0 ? "grass_a" : "grass_b", cell);
            if (cell.y >= BoardSize.y - mistRows)
                tile.AddLockedTile(1, 0, null);
            GameServices.Entity.CreateCampObject(kinds[(cell.x * 7 + cell.y * 3) % kinds.Length], cell, isDead: false);
        }
    }

    private static bool MovesByItself(ConfigEntity kind) =>
        kind.hasTapActionConfig || kind.hasTimedChestConfig || kind.id.value.StartsWith("campfire", StringComparison.Ordinal);

    /// <summary>Nobody speaks and nothing nods, for long enough to measure.</summary>
    private void Still(GameContext game)
    {
        foreach (var entity in game.GetGroup(GameMatcher.Hint).GetEntities())
            entity.RemoveHint();
        window.Frame();
        var before = window.PaintedFrames;
        for (var i = 0; i < 600; i++)
            window.Frame();
        if (window.PaintedFrames - before > 150) // the clocks of the head-up display tick, and its buttons wink now and then
            throw new InvalidOperationException($"Something moves: {window.PaintedFrames - before} of 600 frames were painted");
    }
}
