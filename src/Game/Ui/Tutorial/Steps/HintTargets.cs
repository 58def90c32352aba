namespace Quorvel.Pinegrove;

/// <summary>Finds what a hint speaks of: the part of the screen where it is seen now, or nothing.</summary>
public delegate Rect? HintTarget();

/// <summary>The kinds of things that hints speak of.</summary>
public static class HintTargets
{
    private static readonly Matcher<GameEntity> Living = GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement, GameMatcher.Position)
        .NoneOf(GameMatcher.DeadObject, GameMatcher.Destroyed, GameMatcher.ProcessMerge, GameMatcher.SoldObject);

    private static GameContext Game => Contexts.sharedInstance.game;

    /// <summary>An object on the board, the one nearest to the middle of the view.</summary>
    public static HintTarget Object(string id) => () => Nearest(Find(id));

    /// <summary>Something that the storage takes, and that nobody misses on the board.</summary>
    public static HintTarget Storable() => static () => Nearest(Game.GetGroup(Living).GetEntities().Where(static entity =>
        entity is { isDraggable: true, isRequireEnergy: false, hasGenerator: false } && DragAndAddToObjectStorageSystem.CanStoreInStorage(entity)));

    /// <summary>Of two equal objects near to each other the first, which is to be dragged onto the second.</summary>
    public static HintTarget FirstOfPair(string id) => () => FindPair(id) is var (first, _) ? CellsOf(first) : null;

    public static HintTarget SecondOfPair(string id) => () => FindPair(id) is var (_, second) ? CellsOf(second) : null;

    /// <summary>Mist that the player can pay for, and before all others a cell that waits for the second tap.</summary>
    public static HintTarget Mist() => static () =>
    {
        var priced = Game.GetGroup(GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.Unlockable, GameMatcher.FogClearRequirement)).GetEntities();
        return Nearest(priced.Where(static tile => tile.isConfirmFogClear)) ?? Nearest(priced.Where(static tile =>
            GameServices.Wallet.CanAfford(tile.fogClearRequirement.currencyId, tile.fogClearRequirement.amount)));
    };

    /// <summary>A part of a screen, while both are to be seen.</summary>
    public static HintTarget On<T>(Func<T, SceneObject?> part) where T : class
    {
        Behaviour? screen = null;
        return () =>
        {
            if (!screen.Exists())
                screen = UIManager.Instance!.SceneObject.GetInChildren<T>(includeInactive: true) as Behaviour;
            return screen is { IsActive: true } && part((screen as T)!) is { ActiveInHierarchy: true } found ? ScreenRect(found.Rect) : null;
        };
    }

    private static GameEntity[] Find(string id) =>
        Array.FindAll(Game.GetEntitiesWithId(id), static entity => Living.Matches(entity) && !entity.hasDragging);

    /// <summary>None while one of them is in the hand: whoever drags needs no hint, least of all one for two others.</summary>
    private static (GameEntity, GameEntity)? FindPair(string id)
    {
        var objects = Array.FindAll(Game.GetEntitiesWithId(id), Living.Matches);
        if (objects.Any(static entity => entity.hasDragging))
            return null;
        (GameEntity, GameEntity)? best = null;
        var shortest = float.MaxValue;
        for (var i = 0; i < objects.Length; i++)
        {
            for (var k = i + 1; k < objects.Length; k++)
            {
                var distance = Vector2.Distance(objects[i].position.value, objects[k].position.value);
                if (distance < shortest)
                    (best, shortest) = ((objects[i], objects[k]), distance);
            }
        }
        return best;
    }

    private static Rect? Nearest(IEnumerable<GameEntity> entities)
    {
        var middle = (Vector2)WorldCamera.Main!.Transform.Position;
        return entities.MinBy(entity => Vector2.Distance(entity.position.value, middle)) is { } found ? CellsOf(found) : null;
    }

    private static Rect CellsOf(GameEntity entity)
    {
        var camera = WorldCamera.Main!;
        var (place, cells) = ((Vector2)entity.position.value, Footprint.Of(entity));
        return Rect.FromMinMax(camera.WorldToScreen(place + cells.Min), camera.WorldToScreen(place + cells.Max));
    }

    private static Rect ScreenRect(RectTransform part) => Rect.FromMinMax(part.LocalToScreen(part.Rect.Min), part.LocalToScreen(part.Rect.Max));
}
