namespace Quorvel.Pinegrove;

/// <summary>
/// Tells of whatever has landed unseen, and of chests that have opened so. What a window hid greets when that has gone: it springs up on its
/// cell as if a merge had just made it, so a gift is found at once, though it was given before its chest was opened. What lies out of sight or
/// below a card is shown by a sign at the edge of the free board, with an arrow to its cell, for some seconds or until it is found. The ground
/// stays, as the next press is aimed at what lies there.
/// </summary>
public sealed class UnseenLandings : Behaviour
{
    private const string Effect = "Prefabs/VFX/MergeFX";

    /// <summary>Between one greeting and the next, in seconds.</summary>
    private const float Step = 0.15f;

    private const float SignSize = 120, ArrowSize = 76;

    /// <summary>From the middle of the sign to the tip of its arrow.</summary>
    private const float Reach = 108;

    /// <summary>How long the sign stands for each thing, in seconds.</summary>
    private const float Stay = 6;

    /// <summary>So far from a press the thing that it means may reach.</summary>
    private static readonly Vector2 Cell = Vector2.One * EntityService.TileSize;

    private static readonly AnimationClip Telling = new AnimationClip("Telling", 0.25f).Scale("Body", (0, 0.5f), (0.15f, 1.1f), (0.25f, 1));

    private readonly ICollector<GameEntity> landed = Contexts.sharedInstance.game.CreateCollector(
        GameMatcher.MoveToPosition.Removed(), GameMatcher.InObjectStorage.Removed(), GameMatcher.ChestTimer.Removed());

    private bool wasHidden;

    /// <summary>Where in the world the last press is or was. None if it meant a screen.</summary>
    private Vector2? pressed;

    /// <summary>The newest thing that has landed out of sight, and until when the sign points to it.</summary>
    private GameEntity? thing;
    private double end;

    private CanvasGroup sign = null!;
    private Transform arrow = null!;
    private ObjectPreview picture = null!;

    public override void Build()
    {
        sign = Kit.Box(SceneObject, "LandingSign").Add<CanvasGroup>(static group => group.BlocksRaycasts = false);
        var body = Kit.Box(sign.SceneObject, "Body");
        arrow = Kit.Box(body, "Arrow").Transform;
        Kit.Icon(arrow.SceneObject, "arrow-hint", ArrowSize).Rect.AnchoredPosition = new Vector2(0, ArrowSize / 2 - Reach);
        // On the plate of the short answers: it tells something, and cannot be pressed.
        picture = Kit.Preview(Kit.Framed(body, Frame.Pill, new Vector2(SignSize, SignSize)).SceneObject, SignSize * 0.72f);
        sign.SceneObject.Add<AnimationPlayer>(static player => player.Add(Telling).StartsWith = Telling.Name);
        sign.SceneObject.SetActive(false);
    }

    /// <summary>Where the newest of these things will be found that have landed behind a window: on its cell, or where its sign will stand.</summary>
    public Vector2? FindPlace(ICollection<string> ids) =>
        Array.FindLast(landed.GetEntities(), one => IsOnBoard(one) && ids.Contains(one.id.value)) is not { } found ? null
            : IsOutOfSight(found) ? WorldCamera.Main!.ScreenToWorld(Rect.LocalToScreen(PlaceOfSign(found)))
            : found.gridElement.AreaInWorld().Center;

    protected override void OnFrame()
    {
        var isHidden = !UIManager.Instance!.IsBoardInSight;
        if (Input.Fingers is [.., var finger])
            pressed = finger.IsOverScreens ? null : WorldCamera.Main!.ScreenToWorld(finger.Position);
        if (!isHidden && landed.Count > 0)
        {
            var things = Array.FindAll(landed.GetEntities(), IsOnBoard);
            landed.Clear();
            if (wasHidden)
                StartRoutine(Greet(things));
            if (Array.FindLast(things, one => IsOutOfSight(one) && !IsKnown(one)) is { } last)
            {
                (thing, end) = (last, Time.Now + Stay);
                picture.SetObjectId(last.id.value);
            }
        }
        wasHidden = isHidden;
        if (thing != null && (Time.Now >= end || !IsOnBoard(thing) || IsKnown(thing)))
            thing = null;
        var isTold = thing != null && IsOutOfSight(thing);
        sign.SceneObject.SetActive(isTold);
        if (isTold)
            Point(thing!);
    }

    private static IEnumerator<Wait?> Greet(GameEntity[] things)
    {
        foreach (var thing in things)
        {
            if (!IsOnBoard(thing) || thing is not { hasView: true, hasDragging: false })
                continue;
            thing.view.controller.sceneObject.GetInChildren<HoldAnimation>()?.SpringUp();
            GameServices.VFX.Play(Effect, thing.position.value);
            yield return Wait.Seconds(Step);
        }
    }

    private void Point(GameEntity one)
    {
        var (goal, place) = (Middle(one), PlaceOfSign(one));
        sign.Alpha = (float)(end - Time.Now); // it fades in its last second
        sign.Transform.LocalScale = Vector3.One * WideWindowScale.OfPanels;
        sign.Rect.AnchoredPosition = place;
        // By itself the arrow points down.
        arrow.Rotation = 90 + float.RadiansToDegrees(MathF.Atan2(goal.y - place.y, goal.x - place.x));
    }

    /// <summary>At the edge nearest to the thing. If the player is busy there, it moves along the edge, towards the middle.</summary>
    private Vector2 PlaceOfSign(GameEntity one)
    {
        var (middle, goal, scale) = (Rect.ScreenToLocal(FreeRoom.Sight.Center), Middle(one), WideWindowScale.OfPanels);
        var sign = Hollowmarch.Engine.Rect.FromCenter(Rect.LocalToScreen(goal), Vector2.One * (2 * Reach * scale));
        var place = Rect.ScreenToLocal(FreeRoom.Follow(sign).Center);
        if (pressed is not { } spot)
            return place;
        var busy = Hollowmarch.Engine.Rect.FromMinMax(ToLocal(spot - Cell), ToLocal(spot + Cell)).Grow(SignSize / 2 * scale);
        return !busy.Contains(place) ? place
            : place.x != goal.x ? place with { y = busy.Center.y > middle.y ? busy.Y : busy.YMax }
            : place with { x = busy.Center.x > middle.x ? busy.X : busy.XMax };
    }

    /// <summary>The player has found it, or put it down or merged it there himself.</summary>
    private bool IsKnown(GameEntity one) => pressed is { } spot && one.gridElement.AreaInWorld().Contains(spot);

    private bool IsOutOfSight(GameEntity one)
    {
        var place = Rect.LocalToScreen(Middle(one));
        return !FreeRoom.Sight.Contains(place) || FreeRoom.IsCovered(place);
    }

    /// <summary>A chest's clock is replaced each second, and has gone when it opens.</summary>
    private static bool IsOnBoard(GameEntity one) => one is { IsEnabled: true, isDestroyed: false, hasGridElement: true, hasChestTimer: false };

    private Vector2 Middle(GameEntity one) => ToLocal(one.gridElement.AreaInWorld().Center);

    private Vector2 ToLocal(Vector2 place) => Rect.ScreenToLocal(WorldCamera.Main!.WorldToScreen(place));
}
