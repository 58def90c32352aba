using SavedStage = Quorvel.Pinegrove.DataService.SaveData_Map;

namespace Quorvel.Pinegrove;

/// <summary>Builds the board of a stage from its map and its save.</summary>
public sealed class StageBuilder(Contexts contexts, EntityService entityService)
{
    private readonly GameContext gameContext = contexts.game;
    private readonly PlayerContext playerContext = contexts.player;

    /// <returns>The middle of the open ground, where rewards fall.</returns>
    public Vector2 Build(string stageId, StageConfigComponent config, SavedStage? record)
    {
        var map = StageTileMapLoader.Load(config.mapFile, reload: false);
        entityService.CreateCampGrid(map.size);
        InitializeStage(record, stageId);
        var objects = new SavedObjects(gameContext, entityService);
        objects.Restore(record?.objects, config.canUseStorage);
        var dropPoint = CreateTiles(map, record, playerContext.playerDataEntity!.GetUnlockedLands(stageId));
        objects.RestoreCrowdedOut();
        return dropPoint;
    }

    private void InitializeStage(SavedStage? record, string stageId)
    {
        var stage = record?.world is { } world ? gameContext.DeserializeEntity(world, skipBroken: true) : gameContext.CreateEntity();
        stage.AddStage(stageId, false);
        stage.isCamp = stageId == Constants.Game.CAMP_STAGE;
    }

    private Vector2 CreateTiles(StageGameStateSystem.Map map, SavedStage? record, UnlockedLandsComponent.StageData lands)
    {
        var grid = gameContext.Board!;
        var isNewStage = record?.objects == null;
        var unlocked = (record?.unlockedTiles ?? []).DistinctBy(static tile => tile.position).ToDictionary(static tile => tile.position);
        var unlockable = (record?.unlockableTiles ?? []).Select(static tile => tile.position).ToHashSet();
        var lockedLands = new OrderedDictionary<int, LockedLandPositionData>();
        var open = new List<Vector2>();
        for (var x = 0; x < map.size.x; x++)
        {
            for (var y = 0; y < map.size.y; y++)
            {
                var source = map.tiles[x, y];
                if (string.IsNullOrEmpty(source.id))
                    continue;
                var cell = new Vector2Int(x, y);
                var tile = entityService.CreateCampTile(source.id, cell);
                tile.tile.adjacents = [IsTileAllocated(map, x - 1, y), IsTileAllocated(map, x, y + 1), IsTileAllocated(map, x + 1, y), IsTileAllocated(map, x, y - 1)];

                var isDead = false;
                if (unlocked.TryGetValue(cell, out var saved))
                {
                    if (saved.generationDuration > 0)
                        RestoreGeneration(tile, saved);
                }
                else
                {
                    isDead = source.deadIndex > 0;
                    var isUnlockable = unlockable.Contains(cell);
                    if (source.fogIndex >= 1 && (isUnlockable || !lands.unlockedIndices.Contains(source.fogIndex)))
                    {
                        Lock(tile, source, map.objects[x, y]);
                        if (!isUnlockable)
                            AddToLand(lockedLands, source, tile.position.value);
                    }
                    if (!string.IsNullOrEmpty(source.unlockCurrencyId))
                        tile.AddFogClearRequirement(source.unlockCurrencyId, source.unlockCurrencyAmount);
                    tile.isUnlockable = isUnlockable;
                    if (isNewStage && !tile.hasLockedTile && map.objects[x, y] is { Length: > 0 } item)
                        PlaceFirstObject(grid, item, cell, isDead);
                }
                tile.isEmpty = !isDead && !tile.hasLockedTile && !grid.Get(EntityGrid.OBJECTS, cell, out _);
                if (!isDead && !tile.hasLockedTile)
                    open.Add(tile.position.value);
            }
        }
        foreach (var (index, land) in lockedLands)
        {
            if (!lands.unlockedIndices.Contains(index))
                CreateLockedLand(index, land);
        }
        return open.Count == 0 ? Vector2.Zero : open.Aggregate(static (sum, point) => sum + point) / open.Count;
    }

    private static bool IsTileAllocated(StageGameStateSystem.Map map, int x, int y) =>
        GridHelper.IsInBounds(map.size, new Vector2Int(x, y)) && !string.IsNullOrEmpty(map.tiles[x, y].id);

    private static void RestoreGeneration(GameEntity tile, DataService.SaveData_UnlockedTile saved)
    {
        if (ConfigManager.GetConfigEntity(tile) is { hasTileConfig: true } config)
            tile.AddTileObjectGeneration(saved.generationTimer, saved.generationDuration, config.tileConfig.objects ?? []);
    }

    private static void Lock(GameEntity tile, StageGameStateSystem.Tile source, string? objectId)
    {
        tile.AddLockedTile(source.fogIndex, source.deadIndex, objectId);
        tile.isPremiumLandTile = source.premiumLand > 0;
    }

    private static void AddToLand(OrderedDictionary<int, LockedLandPositionData> lands, StageGameStateSystem.Tile source, Vector2 position)
    {
        if (!lands.TryGetValue(source.fogIndex, out var land))
            land.premiumLand = source.premiumLand;
        land.totalPosition += position;
        land.tileAmount++;
        lands[source.fogIndex] = land;
    }

    /// <summary>An object of the map on cells that a larger one covers takes its place.</summary>
    private void PlaceFirstObject(EntityGrid grid, string id, Vector2Int cell, bool isDead)
    {
        if (grid.Get(EntityGrid.OBJECTS, cell, out var other))
        {
            other.RemoveFromGrid();
            other.isDestroyed = true;
            Log.Error($"An object already exists at {cell}. Overriding...");
        }
        entityService.CreateCampObject(id, cell, isDead);
    }

    /// <summary>The land is seen and tapped in its middle.</summary>
    private void CreateLockedLand(int index, LockedLandPositionData land)
    {
        var entity = gameContext.CreateEntity();
        entity.AddLockedLand(index);
        entity.AddPosition(land.totalPosition / land.tileAmount);
        if (land.premiumLand <= 0)
            return;
        entity.AddPremiumLand(land.premiumLand, ActionExtensions.GetPremiumLandIAPId(index));
        entity.AddPrefab("Prefabs/PremiumLand");
    }

    /// <summary>Sums up where the locked tiles of a land lie.</summary>
    private struct LockedLandPositionData
    {
        public Vector2 totalPosition;
        public int tileAmount;
        public int premiumLand;
    }
}
