using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>
/// Tells where things have gone that land out of sight. The ground stays, as the next press is aimed at what lies there; instead
/// a picture of the last of them appears at the edge of the free board, with an arrow to its cell and their number.
/// </summary>
public sealed class LandingSign : Behaviour
{
    private const float Size = 120, ArrowSize = 76;

    /// <summary>From the middle to the tip of the arrow.</summary>
    private const float Reach = 108;

    /// <summary>In seconds.</summary>
    private const float Stay = 12, PopTime = 0.25f, FadeTime = 0.4f;

    private readonly GameContext game = Contexts.sharedInstance.game;
    private readonly ICollector<GameEntity> landed = Contexts.sharedInstance.game.CreateCollector(
        GameMatcher.MoveToPosition.Removed(), GameMatcher.InObjectStorage.Removed());

    /// <summary>What the sign speaks of.</summary>
    private readonly List<GameEntity> things = [];
    private double end;

    private CanvasGroup sign = null!;
    private Transform turned = null!;
    private ObjectPreview picture = null!;
    private Badge number;

    /// <param name="layer">Behind the panels.</param>
    public static void Build(SceneObject layer)
    {
        var sign = Kit.Box(layer, "LandingSign").Add<CanvasGroup>(static group => group.BlocksRaycasts = false);
        var turned = Kit.Box(sign.SceneObject, "Turned");
        Kit.Icon(turned, "arrow-hint", ArrowSize).Rect.AnchoredPosition = new Vector2(0, ArrowSize / 2 - Reach);
        var plate = Kit.Icon(sign.SceneObject, "button-round", Size).SceneObject;
        var picture = Kit.Preview(plate, Size * 0.66f);
        var number = Kit.Badge(plate);
        sign.SceneObject.SetActive(false);
        layer.Add<LandingSign>(owner => (owner.sign, owner.turned, owner.picture, owner.number) = (sign, turned.Transform, picture, number));
    }

    protected override void OnFrame()
    {
        if (landed.Count > 0 && !UIManager.Instance!.IsBoardCovered)
            Add();
        if (things.Count == 0)
            return;
        things.RemoveAll(IsSeen);
        if (things.Count > 0 && Time.Now < end)
            PointAt(things[^1]);
        else
            Fade();
    }

    private void Add()
    {
        GameEntity[] unseen = [.. landed.GetEntities().Where(thing => !IsSeen(thing) && !IsBelowHand(thing)).Except(things)];
        landed.Clear();
        if (unseen.Length == 0)
            return;
        things.AddRange(unseen);
        end = Time.Now + Stay;
        Tween.CancelAll(sign.SceneObject);
        sign.Alpha = 1;
        sign.SceneObject.SetActive(true);
        var scale = WideWindowScale.OfPanels;
        sign.SceneObject.Transform.LocalScale = Vector3.One * (scale / 2);
        Tween.Scale(sign.SceneObject, scale, PopTime).Ease(Easing.Functions.BackEaseOut);
    }

    private void PointAt(GameEntity thing)
    {
        var (scale, view) = (WideWindowScale.OfPanels, WorldCamera.Main!.View);
        var free = Hollowmarch.Engine.Rect.FromMinMax(ToLayer(view.Min) + new Vector2(0, SelectedObjectPanel.ShelfHeight * scale), ToLayer(view.Max) - new Vector2(0, Rail.Height));
        var room = free.Grow(-Reach * scale);
        var goal = ToLayer(thing.gridElement.AreaInWorld().Center);
        var place = Vector2.Max(room.Min, Vector2.Min(goal, room.Max));
        sign.SceneObject.Rect.AnchoredPosition = place;
        // By itself the arrow points down.
        turned.Rotation = 90 + float.RadiansToDegrees(MathF.Atan2(goal.y - place.y, goal.x - place.x));
        if (picture.objectId != thing.id.value)
            picture.SetObjectId(thing.id.value);
        number.Object.SetActive(things.Count > 1);
        number.Label.Text = things.Count.ToString(CultureInfo.InvariantCulture);
    }

    private void Fade()
    {
        things.Clear();
        Tween.Alpha(sign, 0, FadeTime).OnComplete(() => sign.SceneObject.SetActive(false));
    }

    private Vector2 ToLayer(Vector2 place) => Rect.ScreenToLocal(WorldCamera.Main!.WorldToScreen(place));

    /// <summary>Also if it has gone on from there, or is gone.</summary>
    private bool IsSeen(GameEntity thing) => thing is not { IsEnabled: true, isDestroyed: false, hasGridElement: true }
        || WorldCamera.Main!.View.Contains(thing.gridElement.AreaInWorld().Center);

    /// <summary>What the player himself has put below a card needs no sign.</summary>
    private static bool IsBelowHand(GameEntity thing) => thing.gridElement.AreaInWorld().Contains(WorldCamera.Main!.ScreenToWorld(Input.Pointer));
}
