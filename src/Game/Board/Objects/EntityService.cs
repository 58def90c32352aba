using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The one place where the board, its tiles and its objects come into being.</summary>
public sealed class EntityService(GameContext gameContext)
{
    /// <summary>Width and height of a cell in the world.</summary>
    public const float TileSize = 1.25f;

    private const string TilePrefab = "Prefabs/Tiles/CampTile";

    /// <summary>Makes the board. The flag comes last: it lets the other systems see the new board.</summary>
    public GameEntity CreateCampGrid(Vector2Int size)
    {
        var entity = gameContext.CreateEntity();
        entity.AddGrid(new EntityGrid(2, size, new GridWorldPresenter(Vector2.Zero, size, Vector2.One * TileSize, Vector2.Zero)));
        entity.isStageGrid = true;
        return entity;
    }

    /// <summary>A tile of any kind; one without a record is reported.</summary>
    public GameEntity CreateCampTile(string id, Vector2Int gridPosition)
    {
        _ = ConfigManager.GetConfigEntity(id);
        var grid = gameContext.stageGridEntity!;
        var entity = gameContext.CreateEntity();
        entity.AddId(id);
        entity.AddPosition(gameContext.Board!.Presenter.GetWorldPosition(gridPosition));
        entity.AddPrefab(TilePrefab);
        entity.AddGridElement(grid, EntityGrid.TILES, gridPosition, Vector2Int.One, null);
        entity.PlaceToGrid(gridPosition);
        entity.isTappable = true;
        entity.isEmpty = true;
        entity.AddTile(null);
        return entity;
    }

    /// <summary>
    /// Puts a new object on the free cell nearest to a point. Without room, or on request, it waits as an incoming item; an
    /// object without a footprint stands at the point itself. An unknown id is reported and gives nothing.
    /// </summary>
    public GameEntity? CreateCampObject(string id, Vector2 position, bool isDead, bool spawnInIncomingItems)
    {
        if (ConfigManager.GetConfigEntity(id) is not { } config)
            return null;
        var board = gameContext.FindBoard();

        var entity = gameContext.CreateEntity();
        entity.AddId(id);
        entity.isNewObject = true;
        if (!config.hasGridObject || board == null)
        {
            InitializeCampObject(entity);
            entity.ReplacePosition(position);
            return entity;
        }

        entity.isDeadObject = isDead;
        var size = config.gridObject.size;
        var cell = board.Presenter.GetGridPosition(position);
        if (spawnInIncomingItems || !PlaceNear(entity, cell, size))
            entity.isIncomingItem = true;
        return InitializeCampObject(entity);
    }

    /// <summary>Puts a new object on the cell, which should be free: an object that finds it taken moves to the nearest free one. One without a footprint is reported and left out.</summary>
    public GameEntity? CreateCampObject(string id, Vector2Int gridPosition, bool isDead)
    {
        if (ConfigManager.GetConfigEntity(id) is not { } config)
            return null;
        if (!config.hasGridObject)
        {
            ErrorReporting.RecordException("Missing component", $"The record \"{id}\" has no GridObject, so it cannot stand on cell {gridPosition}.");
            return null;
        }
        var entity = gameContext.CreateEntity();
        entity.AddId(id);
        entity.isNewObject = true;
        entity.isDeadObject = isDead;
        PlaceAt(entity, gridPosition, config.gridObject.size);
        return InitializeCampObject(entity);
    }

    /// <summary>
    /// Puts an object from a saved stage back where it stood. Waiting and stored objects have no place, and whatever has lost
    /// its place waits for a new one.
    /// </summary>
    public GameEntity CreatePersistedCampObject(GameEntity entity)
    {
        if (entity is { hasGridElement: true, gridElement.size: { x: > 0, y: > 0 } size })
        {
            PlaceAt(entity, entity.gridElement.position, size);
        }
        else
        {
            if (entity.hasGridElement)
                entity.RemoveGridElement();
            if (!entity.isInObjectStorage && ConfigManager.GetConfigEntity(entity) is { hasGridObject: true })
                entity.isIncomingItem = true;
        }
        return InitializeCampObject(entity);
    }

    /// <summary>Gives an entity with an id all that makes it an object of the board.</summary>
    public GameEntity InitializeCampObject(GameEntity entity)
    {
        if (!entity.hasUniqueId)
            entity.AddUniqueId(Guid.NewGuid().ToString());
        var config = ConfigManager.GetConfigEntity(entity)!;
        if (!entity.isIncomingItem && !entity.isInObjectStorage)
            entity.AddCampObjectBasePrefab();
        entity.isDraggable = config.isDraggable;
        entity.isTappable = config.isTappable;
        entity.isCampObject = true;
        // Whatever still comes into being while the player leaves goes with the board.
        entity.isDestroyed = gameContext.stageGridEntity is { isDestroyed: true };
        entity.AddScale(Vector3.One);
        if (config.hasGeneratorConfig)
            InitializeGenerator(entity, config.generatorConfig);
        if (config.hasObjectConfig && !string.IsNullOrEmpty(config.objectConfig.hint))
        {
            var tuning = GeneralVariablesConfig.Instance;
            entity.AddHint(config.objectConfig.hint, RandomGenerator.Global.Range(tuning.hintCooldownMin, tuning.hintCooldownMax), 0);
        }
        if (config.hasTapActionConfig && config.tapActionConfig.tapCostCurrency == Constants.Currencies.ENERGY)
            entity.isRequireEnergy = true;
        return entity;
    }

    /// <summary>Requirements are copies: a generator may change its own.</summary>
    private static void InitializeGenerator(GameEntity entity, GeneratorConfig config)
    {
        if (entity.hasGenerator)
        {
            // What has left the game since the save was written cannot be asked for any more.
            foreach (var requirements in new[] { entity.generator.objectRequirements, entity.generator.currencyRequirements })
            {
                foreach (var id in requirements?.Keys.Where(static id => !ConfigManager.ConfigEntityExists(id)).ToArray() ?? [])
                    requirements!.Remove(id);
            }
        }
        else
        {
            entity.AddGenerator(
                config.objectInputRequirements is { } objects ? new(objects) : null,
                config.currencyInputRequirements is { } currencies ? new(currencies) : null,
                [], 0, RandomGenerator.Global.Range(0, int.MaxValue - 1));
        }
        if (config.autoCollect && entity.generator.actionStorage.Count > 0 && !entity.isInObjectStorage)
            entity.isCollectGenerator = true;
    }

    /// <summary>An object always holds its cells. When the asked ones are taken it stands nearby, else it waits.</summary>
    private void PlaceAt(GameEntity entity, Vector2Int cell, Vector2Int size)
    {
        if (TryPlace(entity, cell, size) || PlaceNear(entity, cell, size))
            return;
        entity.RemoveGridElement();
        entity.isIncomingItem = true;
    }

    private bool PlaceNear(GameEntity entity, Vector2Int cell, Vector2Int size) =>
        CampGridHelper.GetPlaceableEmptyCell(cell, size) is { } free && TryPlace(entity, free, size);

    private bool TryPlace(GameEntity entity, Vector2Int cell, Vector2Int size)
    {
        var grid = gameContext.stageGridEntity!;
        entity.ReplaceGridElement(grid, EntityGrid.OBJECTS, cell, size, null);
        if (!entity.PlaceToGrid(cell))
            return false;
        entity.ReplacePosition(gameContext.Board!.Presenter.GetWorldPosition(cell));
        return true;
    }
}
