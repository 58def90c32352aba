/*
 * Runs a timer on each empty tile whose kind can bring forth objects, and creates one when the
 * time is up. Execute first advances the tiles in the growing group, then goes through the tiles
 * collected as changed, where Update starts or drops their timers. Both steps need the stage grid
 * and GenerationState. Initialize reads that state from the tutorial and, if it is off, listens
 * for tutorial steps until it comes on.
 */
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Lets objects grow on some kinds of tile that have stood empty for a while, from a certain part of the tutorial on.</summary>
public sealed class TileObjectGenerationSystem(Contexts contexts) : IInitializeSystem, IExecuteSystem, ITearDownSystem
{
    private static readonly Matcher<GameEntity> EmptyTile = GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Empty);

    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> growing = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.TileObjectGeneration));
    /// <summary>
    /// Collects a tile when it becomes empty and also when it ceases to be, so Update must check
    /// which of the two holds now.
    /// </summary>
    private readonly ICollector<GameEntity> changed = contexts.game.CreateCollector(EmptyTile, EmptyTile.Removed());

    /// <summary>Whether anything grows. Tiles that change while nothing does are passed over.</summary>
    public static bool GenerationState { get; set; }

    public void Initialize()
    {
        GenerationState = GameServices.Tutorial.IsGenerationEnabled();
        if (!GenerationState)
            EventDispatcher.AddEventListener(Constants.Game.TUTORIAL_STEP_CHANGED, OnTutorialStepChanged);
    }

    public void Execute()
    {
        if (gameContext.isStageGrid && GenerationState)
        {
            // Comes before the changes, so a timer added below starts to count in the next frame.
            foreach (var tile in growing.GetEntities())
                Grow(tile);
            if (changed.Count > 0)
            {
                foreach (var tile in changed.GetEntities())
                    Update(tile);
            }
        }
        // Runs even when the block above was skipped: a tile emptied in that time gets no timer
        // until its emptiness changes again.
        changed.Clear();
    }

    public void TearDown() => EventDispatcher.RemoveEventListener(Constants.Game.TUTORIAL_STEP_CHANGED, OnTutorialStepChanged);

    private static void Grow(GameEntity tile)
    {
        var generation = tile.tileObjectGeneration;
        GameServices.TimeService.CountUp(ref generation.timer);
        if (generation.timer <= generation.duration)
            return;
        var element = tile.gridElement;
        if (element.entityGrid.IsEmpty(EntityGrid.OBJECTS, element.position, Vector2Int.One) && RandomUtils.RandomElement(generation.objects) is { } id)
            GameServices.Entity.CreateCampObject(id, element.position, isDead: false);
        // The timer also goes when the cell was taken or no id was drawn. A new one needs another
        // change of the tile's emptiness.
        tile.RemoveTileObjectGeneration();
    }

    private static void Update(GameEntity tile)
    {
        if (!tile.IsEnabled || tile.isDestroyed)
            return;
        if (!tile.isEmpty)
        {
            // Progress is lost here: when the tile is empty again, it starts from 0 with a new
            // duration.
            if (tile.hasTileObjectGeneration)
                tile.RemoveTileObjectGeneration();
        }
        else if (!tile.hasTileObjectGeneration && ConfigManager.TryGetConfigEntity(tile.id.value, out var record)
            && record is { hasTileConfig: true, tileConfig: { generateObject: true } config })
        {
            // The duration is drawn once per timer. If the range 30 to 60 gives 42.5, the tile is
            // due in the first frame in which its timer exceeds 42.5.
            tile.AddTileObjectGeneration(0, RandomGenerator.Global.Range(config.generationTimeMin, config.generationTimeMax), config.objects ?? []);
        }
    }

    private void OnTutorialStepChanged(string eventType, IReadOnlyDictionary<string, object?>? payload)
    {
        GenerationState = GameServices.Tutorial.IsGenerationEnabled();
        if (GenerationState)
            EventDispatcher.RemoveEventListener(Constants.Game.TUTORIAL_STEP_CHANGED, OnTutorialStepChanged);
    }
}
