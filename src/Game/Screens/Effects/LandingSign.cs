namespace Quorvel.Pinegrove;

/// <summary>
/// Tells what has landed out of sight: its picture stands at the edge of the free board for a while, with an arrow to its cell. The
/// ground stays, as the next press is aimed at what lies there.
/// </summary>
public sealed class LandingSign : Behaviour
{
    private const float Size = 120, ArrowSize = 76;

    /// <summary>From the middle to the tip of the arrow.</summary>
    private const float Reach = 108;

    /// <summary>In seconds.</summary>
    private const float Stay = 6;

    private static readonly AnimationClip Telling = new AnimationClip("Telling", Stay)
        .Scale("Body", (0, 0.5f), (0.15f, 1.1f), (0.25f, 1)).Alpha("Body", (0, 1), (Stay - 0.4f, 1), (Stay, 0));

    private readonly ICollector<GameEntity> landed = Contexts.sharedInstance.game.CreateCollector(
        GameMatcher.MoveToPosition.Removed(), GameMatcher.InObjectStorage.Removed());

    private GameEntity? thing;
    private double end;
    private SceneObject sign = null!;
    private Transform arrow = null!;
    private ObjectPreview picture = null!;

    /// <summary>Where the newest thing stands that has landed behind a window, if it can be seen when that has gone.</summary>
    public Vector2? NewPlace =>
        Array.FindLast(landed.GetEntities(), one => IsOnBoard(one) && Room.Contains(FindPlace(one)))?.gridElement.AreaInWorld().Center;

    /// <summary>The part of the layer that no panel covers.</summary>
    private Rect Room => Hollowmarch.Engine.Rect.FromMinMax(
        Rect.Rect.Min + new Vector2(0, Shelf.Height) * WideWindowScale.OfPanels,
        Rect.Rect.Max - new Vector2(0, Rail.Height) * WideWindowScale.OfPanels);

    /// <param name="layer">Behind the panels.</param>
    public override void Build()
    {
        sign = Kit.Box(SceneObject, "LandingSign");
        var body = Kit.Box(sign, "Body");
        body.Add<CanvasGroup>(static group => group.BlocksRaycasts = false);
        arrow = Kit.Box(body, "Arrow").Transform;
        Kit.Icon(arrow.SceneObject, "arrow-hint", ArrowSize).Rect.AnchoredPosition = new Vector2(0, ArrowSize / 2 - Reach);
        picture = Kit.Preview(Kit.Icon(body, "button-round", Size).SceneObject, Size * 0.66f);
        sign.Add<AnimationPlayer>(static player => player.Add(Telling).StartsWith = Telling.Name);
        sign.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (landed.Count > 0 && UIManager.Instance!.IsBoardInSight)
        {
            if (Array.FindLast(landed.GetEntities(), IsHidden) is { } last)
                Tell(last);
            landed.Clear();
        }
        if (thing != null && Time.Now < end && IsHidden(thing))
            PointAt(FindPlace(thing));
        else
            Forget();
    }

    private void Tell(GameEntity last)
    {
        Forget();
        (thing, end) = (last, Time.Now + Stay);
        picture.SetObjectId(last.id.value);
        sign.SetActive(true);
    }

    private void Forget()
    {
        thing = null;
        sign.SetActive(false);
    }

    private void PointAt(Vector2 goal)
    {
        var (scale, room) = (WideWindowScale.OfPanels, Room);
        var place = Vector2.Max(room.Min + Vector2.One * (Reach * scale), Vector2.Min(goal, room.Max - Vector2.One * (Reach * scale)));
        sign.Transform.LocalScale = Vector3.One * scale;
        sign.Rect.AnchoredPosition = place;
        // By itself the arrow points down.
        arrow.Rotation = 90 + float.RadiansToDegrees(MathF.Atan2(goal.y - place.y, goal.x - place.x));
    }

    /// <summary>What the player himself has put below a card needs no sign, nor what has gone on meanwhile.</summary>
    private bool IsHidden(GameEntity one) => IsOnBoard(one) && !Room.Contains(FindPlace(one))
        && !one.gridElement.AreaInWorld().Contains(WorldCamera.Main!.ScreenToWorld(Input.Pointer));

    private static bool IsOnBoard(GameEntity one) => one is { IsEnabled: true, isDestroyed: false, hasGridElement: true };

    private Vector2 FindPlace(GameEntity one) => Rect.ScreenToLocal(WorldCamera.Main!.WorldToScreen(one.gridElement.AreaInWorld().Center));
}
