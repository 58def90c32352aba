using Quorvel.Framework;
using SavedStage = Quorvel.Pinegrove.DataService.SaveData_Map;

namespace Quorvel.Pinegrove;

public sealed partial class StageGameStateSystem
{
    /// <summary>Builds the board from the stage's map and its save.</summary>
    /// <returns>The middle of the open ground, where rewards fall.</returns>
    private Vector2 LoadStage(string stageId)
    {
        var config = ConfigManager.GetConfigEntity(stageId)!;
        var map = StageTileMapLoader.Load(config.stageConfig.mapFile, reload: false);
        GameServices.Entity.CreateCampGrid(map.size);
        var record = GameServices.Data.GetStageData(stageId);
        InitializeStage(record, stageId);

        GameServices.Data.KeepUnknownObjects(record?.objects);
        List<GameEntity> crowdedOut = [];
        Restore(gameContext, record?.objects, entity => RestoreObject(entity, config.stageConfig.canUseStorage, crowdedOut));
        var lands = playerContext.playerDataEntity!.GetUnlockedLands(stageId);
        var dropPoint = CreateTiles(map, record, lands);
        // Only now it is known what is free.
        Restore(crowdedOut, entity => RestoreObject(entity, config.stageConfig.canUseStorage));

        InitializeCamera(config.stageConfig);
        LoadStageQuests(config.stageConfig, record);
        LoadGlobalGenerator(record);
        LoadShopOffers(record);
        absence = new Absence();
        AddOfflineTime();
        return dropPoint;
    }

    /// <summary>Brings saved objects of another stage here. All of them wait for room, also those from its backpack.</summary>
    internal static void BringHome(List<OrderedDictionary<string, object>> records) =>
        Restore(Contexts.sharedInstance.game, records, static entity => RestoreObject(entity, hasBackpack: false));

    private void InitializeStage(SavedStage? record, string stageId)
    {
        var stage = record?.world is { } world ? gameContext.DeserializeEntity(world, skipBroken: true) : gameContext.CreateEntity();
        stage.AddStage(stageId, false);
        stage.isCamp = stageId == Constants.Game.CAMP_STAGE;
    }

    /// <summary>Makes entities of saved records. One that is broken is reported and costs only itself.</summary>
    private static void Restore<T>(IContext<T> context, List<OrderedDictionary<string, object>>? records, Action<T> restore)
        where T : Entity => Restore(context.DeserializeGroup(records ?? []), restore);

    private static void Restore<T>(List<T> entities, Action<T> restore) where T : Entity
    {
        foreach (var entity in entities)
        {
            try
            {
                restore(entity);
            }
            catch (Exception error)
            {
                ErrorReporting.RecordException(error);
                (entity as GameEntity)?.RemoveFromGrid();
                entity.Destroy();
            }
        }
    }

    /// <summary>An object that the content lacks leaves the board; the save keeps it.</summary>
    /// <param name="hasBackpack">Without one, what was left in it waits for room.</param>
    /// <param name="crowdedOut">Gets the object instead when something else stands in its place.</param>
    private static void RestoreObject(GameEntity entity, bool hasBackpack, List<GameEntity>? crowdedOut = null)
    {
        if (!entity.hasId || !ConfigManager.TryGetConfigEntity(entity.id.value, out var config))
        {
            Log.Info("Object removed " + (entity.hasId ? entity.id.value : "without an id"));
            entity.Destroy();
            return;
        }
        if (crowdedOut != null && entity is { hasGridElement: true, gridElement: var place }
            && !Contexts.sharedInstance.game.Board!.IsEmpty(EntityGrid.OBJECTS, place.position, place.size))
        {
            crowdedOut.Add(entity);
            return;
        }
        if (!hasBackpack)
            entity.isInObjectStorage = false;
        GameServices.Entity.CreatePersistedCampObject(entity);
        if (entity.isDeadObject && config.FindNext() == null)
            entity.isDeadObject = false;
    }

    private Vector2 CreateTiles(Map map, SavedStage? record, UnlockedLandsComponent.StageData lands)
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
                var tile = GameServices.Entity.CreateCampTile(source.id, cell);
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

    private static bool IsTileAllocated(Map map, int x, int y) =>
        GridHelper.IsInBounds(map.size, new Vector2Int(x, y)) && !string.IsNullOrEmpty(map.tiles[x, y].id);

    private static void RestoreGeneration(GameEntity tile, DataService.SaveData_UnlockedTile saved)
    {
        if (ConfigManager.GetConfigEntity(tile) is { hasTileConfig: true } config)
            tile.AddTileObjectGeneration(saved.generationTimer, saved.generationDuration, config.tileConfig.objects ?? []);
    }

    private static void Lock(GameEntity tile, Tile source, string? objectId)
    {
        tile.AddLockedTile(source.fogIndex, source.deadIndex, objectId);
        tile.isPremiumLandTile = source.premiumLand > 0;
    }

    private static void AddToLand(OrderedDictionary<int, LockedLandPositionData> lands, Tile source, Vector2 position)
    {
        if (!lands.TryGetValue(source.fogIndex, out var land))
            land.premiumLand = source.premiumLand;
        land.totalPosition += position;
        land.tileAmount++;
        lands[source.fogIndex] = land;
    }

    /// <summary>An object of the map on cells that a larger one covers takes its place.</summary>
    private static void PlaceFirstObject(EntityGrid grid, string id, Vector2Int cell, bool isDead)
    {
        if (grid.Get(EntityGrid.OBJECTS, cell, out var other))
        {
            other.RemoveFromGrid();
            other.isDestroyed = true;
            Log.Error($"An object already exists at {cell}. Overriding...");
        }
        GameServices.Entity.CreateCampObject(id, cell, isDead);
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

    private void InitializeCamera(StageConfigComponent config)
    {
        var camera = gameContext.cameraEntity!;
        var (centre, half) = (config.cameraCenter, config.cameraSize / 2);
        camera.ReplaceCameraBounds(centre.x, centre.y, -half.x, -half.y, half.x, half.y, Constants.Game.ZOOM, Constants.Game.ZOOM);
        camera.SetZoom(Constants.Game.ZOOM);
        camera.ReplaceCameraPosition(new Vector3(centre.x, centre.y, 0), false);
    }

    private void LoadGlobalGenerator(SavedStage? record)
    {
        var generator = record?.globalGenerator is { } saved ? gameContext.DeserializeEntity(saved, skipBroken: true) : gameContext.CreateEntity();
        if (!generator.hasGlobalGenerator)
            generator.AddGlobalGenerator(0, false, false);
    }

    private void LoadShopOffers(SavedStage? record)
    {
        if (record?.shopObjectOffers is not { } saved)
            return;
        // There may be only one at a time.
        RemoveOfferOfPlayer();
        playerContext.DeserializeEntity(saved, skipBroken: true);
    }

    /// <summary>Sums up where the locked tiles of a land lie.</summary>
    private struct LockedLandPositionData
    {
        public Vector2 totalPosition;
        public int tileAmount;
        public int premiumLand;
    }
}
