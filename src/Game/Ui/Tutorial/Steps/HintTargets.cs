namespace Quorvel.Pinegrove;

/// <summary>Finds what a hint speaks of: the part of the screen where it is seen now, or nothing.</summary>
public delegate Rect? HintTarget();

/// <summary>The kinds of things that hints speak of. They are looked for in every frame, so the search leaves no garbage.</summary>
public static class HintTargets
{
    private static readonly Matcher<GameEntity> Living = GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement, GameMatcher.Position)
        .NoneOf(GameMatcher.DeadObject, GameMatcher.Destroyed, GameMatcher.ProcessMerge, GameMatcher.SoldObject);

    private static readonly Matcher<GameEntity> PricedMist = GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.Unlockable, GameMatcher.FogClearRequirement);

    private static readonly Matcher<GameEntity> OpenCell = GameMatcher.AllOf(GameMatcher.Tile).NoneOf(GameMatcher.LockedTile);

    private static readonly Matcher<GameEntity> FreeCell = GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Empty);

    /// <summary>How far a hand pulls the ground, in screen units.</summary>
    private const float PullLength = 400;

    private static GameContext Game => Contexts.sharedInstance.game;

    /// <summary>An object on the board, the one nearest to the middle of the view.</summary>
    public static HintTarget Object(string id) => () => Nearest(Game.GetEntitiesWithId(id), static entity => Living.Matches(entity) && !entity.hasDragging);

    /// <summary>A fire that rests, while all that it burns lies there.</summary>
    public static HintTarget Hungry(string id) => () => Nearest(Game.GetEntitiesWithId(id), static entity =>
        Living.Matches(entity) && !entity.hasDragging && entity.CanGenerate() && entity.IsAllRequirementsFilled());

    /// <summary>Something that the storage takes, and that nobody misses on the board. None while there is room.</summary>
    public static HintTarget Storable() => static () => Game.GetGroup(FreeCell).Count > 0 ? null : Nearest(Game.GetGroup(Living).GetEntities(), static entity =>
        entity is { isDraggable: true, isRequireEnergy: false, hasGenerator: false } && DragAndAddToObjectStorageSystem.CanStoreInStorage(entity));

    /// <summary>The backpack, while one of these things is in it.</summary>
    public static HintTarget Stored(params string[] ids) =>
        On<CampPanel>(panel => Array.Exists(ids, static id => Array.Exists(Game.GetEntitiesWithId(id), static thing => thing.isInObjectStorage))
            ? panel.storageButton : null);

    /// <summary>Of two equal objects near to each other the first, which is to be dragged onto the second.</summary>
    public static HintTarget FirstOfPair(string id) => () => FindPair(id) is var (first, _) ? CellsOf(first) : null;

    public static HintTarget SecondOfPair(string id) => () => FindPair(id) is var (_, second) ? CellsOf(second) : null;

    /// <summary>Mist that the player can pay for, before all others over something that can be used at once.</summary>
    public static HintTarget Mist() => static () =>
    {
        var priced = Game.GetGroup(PricedMist).GetEntities();
        return Nearest(priced, static tile => IsAffordable(tile) && tile.lockedTile is { deadIndex: 0, deadObjectId.Length: > 0 })
            ?? Nearest(priced, IsAffordable);
    };

    /// <summary>Mist that waits for the second tap.</summary>
    public static HintTarget AskingMist() => static () => Nearest(Game.GetGroup(PricedMist).GetEntities(), static tile => tile.isConfirmFogClear);

    /// <summary>
    /// The sign of a land that can be bought, with the name on it. If it lies to the right of all that is in sight, the window's edge there: the
    /// view does not go by itself, as somebody may be about to press what he sees.
    /// </summary>
    public static HintTarget LandForSale(string product) => () =>
    {
        if (FindLandForSale(product) is not { hasView: true, view.controller: PremiumLandViewController land })
            return null;
        var sign = land.sign.Rect.AreaOnScreen;
        // Only in the upper half of the window does an arrow come from the side.
        return sign.Center.x < Screen.Width ? sign : Rect.FromCenter(new Vector2(Screen.Width - 1, Screen.Height * 0.6f), Vector2.Zero);
    };

    internal static GameEntity? FindLandForSale(string product) =>
        Array.Find(Game.GetGroup(GameMatcher.PremiumLand).GetEntities(), land => land.premiumLand.iapConfigId == product);

    /// <summary>A part of a screen, while both are to be seen.</summary>
    public static HintTarget On<T>(Func<T, SceneObject?> part) where T : class
    {
        Behaviour? screen = null;
        return () =>
        {
            if (!screen.Exists())
                screen = UIManager.Instance!.SceneObject.GetInChildren<T>(includeInactive: true) as Behaviour;
            return screen is { IsActive: true } && part((screen as T)!) is { ActiveInHierarchy: true } found ? found.Rect.AreaOnScreen : null;
        };
    }

    /// <summary>Ground that can be pulled, as nothing lies on it.</summary>
    public static HintTarget Ground() => static () => Nearest(Game.GetGroup(FreeCell).GetEntities(), static _ => true);

    /// <summary>The middle of the window, while neither open ground of the camp nor the sign of a land is in sight.</summary>
    public static HintTarget Forest() => static () =>
        Array.Exists(Game.GetGroup(OpenCell).GetEntities(), IsInSight) || Array.Exists(Game.GetGroup(GameMatcher.PremiumLand).GetEntities(), IsInSight) ? null
        : Rect.FromCenter(Screen.Size / 2, new Vector2(150, 150));

    /// <summary>Where that ground is to be pulled: the nearest thing out of sight comes into the view then.</summary>
    public static HintTarget PullFrom(HintTarget ground) => () =>
        ground() is { } start && Nearest(Game.GetGroup(Living).GetEntities(), static thing => !IsInSight(thing)) is { } unseen
            ? Rect.FromCenter(start.Center + (Screen.Size / 2 - unseen.Center).Normalized() * PullLength, Vector2.Zero) : null;

    private static bool IsInSight(GameEntity thing) => Game.cameraEntity!.FreeView(Rail.Height).Contains(thing.position.value);

    private static bool IsAffordable(GameEntity tile) =>
        GameServices.Wallet.CanAfford(tile.fogClearRequirement.currencyId, tile.fogClearRequirement.amount);

    /// <summary>
    /// The two nearest to each other; one that sleeps only if no two are awake. None while one of them is in the hand: whoever drags needs no
    /// hint, least of all one for two others.
    /// </summary>
    private static (GameEntity, GameEntity)? FindPair(string id)
    {
        var objects = Game.GetEntitiesWithId(id);
        (GameEntity, GameEntity)? best = null;
        var shortest = (true, float.MaxValue);
        foreach (var first in objects)
        {
            if (first.hasDragging)
                return null;
            foreach (var second in objects)
            {
                if (first.MergesOnto(second) && (second.isDeadObject, Vector2.Distance(first.position.value, second.position.value)) is var way && way.CompareTo(shortest) < 0)
                    (best, shortest) = ((first, second), way);
            }
        }
        return best;
    }

    /// <summary>Of those that are meant the one nearest to the middle of the view.</summary>
    private static Rect? Nearest(GameEntity[] entities, Predicate<GameEntity> isMeant)
    {
        GameEntity? nearest = null;
        var shortest = float.MaxValue;
        foreach (var entity in entities)
        {
            if (isMeant(entity) && Vector2.Distance(entity.position.value, WorldCamera.Main!.Transform.Position) is var distance && distance < shortest)
                (nearest, shortest) = (entity, distance);
        }
        return nearest != null ? CellsOf(nearest) : null;
    }

    private static Rect CellsOf(GameEntity entity)
    {
        var camera = WorldCamera.Main!;
        var (place, cells) = ((Vector2)entity.position.value, Footprint.Of(entity));
        return Rect.FromMinMax(camera.WorldToScreen(place + cells.Min), camera.WorldToScreen(place + cells.Max));
    }
}
