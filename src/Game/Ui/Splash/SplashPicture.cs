namespace Quorvel.Pinegrove;

/// <summary>The picture behind the splash screen's bar.</summary>
public sealed class SplashPicture : Behaviour
{
    /// <summary>Where the picture's camp fire burns, as a fraction of its height.</summary>
    private const float FireHeight = 0.45f;

    private const int SparkCount = 7;

    private const string Landscape = "scenes@splash";
    private const string Woods = "scenes@splash-side";

    /// <summary>So far the woods' trees stand before the picture beside them, in its own measure.</summary>
    private const float WoodsOverlap = 170;

    /// <summary>Darkens the foot of camp and woods alike, so that no edge shows between them.</summary>
    private const string Dusk = "scenes@splash-dusk";

    /// <summary>How far up the dusk reaches, as a fraction of the height.</summary>
    private const float DuskHeight = 0.22f;

    private const string Title = "scenes@logo";

    /// <summary>So many pictures of the woods stand on each side; the widest displays show them all.</summary>
    private const int WoodsCount = 3;

    /// <summary>With the distance of each picture from the middle.</summary>
    private readonly List<(float Place, Image Image)> scenery = [];
    private GyroController tilt = null!;

    /// <summary>The first picture that a player sees should not be waited for.</summary>
    public static void ReadAhead()
    {
        Resources.LoadSprite(Landscape).ReadAhead();
        Resources.LoadSprite(Title).ReadAhead();
    }

    public override void Build()
    {
        Rect.Stretch();
        SceneObject.Add<Image>(static sky => (sky.Color, sky.RaycastTarget) = (Color.FromHex("ffe8a8"), false));
        AddScenery();
        AddFire();
        tilt = Kit.Icon(SceneObject, Resources.LoadSprite(Title), 0, "Title").SceneObject.Add<GyroController>();
        tilt.Rect.PlaceAt(new Vector2(0.5f, 1), new Vector2(980, 560), new Vector2(0, -190));
    }

    public bool ShowsTitle { set => tilt.SceneObject.SetActive(value); }

    protected override void OnEnabled()
    {
        Screen.Resized += Arrange;
        Arrange();
        foreach (var (_, image) in scenery.Where(static part => part.Image.SceneObject.ActiveSelf))
            image.Sprite!.DrawAhead(image.Rect.SizeDelta.x);
        Sprite.FinishFrame();
        tilt.Enable();
    }

    protected override void OnDisabled() => Screen.Resized -= Arrange;

    /// <summary>The camp, and the woods to both sides of it for wide windows. Their trees stand before whatever is nearer to the middle.</summary>
    private void AddScenery()
    {
        AddPicture(Landscape, 0);
        var width = Resources.LoadSprite(Woods).PixelSize.x;
        for (var i = 0; i < WoodsCount; i++)
        {
            var place = (Screen.Reference.x + width) / 2 - WoodsOverlap + i * (width - WoodsOverlap);
            AddPicture(Woods, -place);
            AddPicture(Woods, place).Transform.LocalScale = new Vector3(-1, 1, 1);
        }
        var dusk = Kit.Icon(SceneObject, Resources.LoadSprite(Dusk), 0, "Dusk");
        dusk.PreserveAspect = false;
        dusk.Rect.AnchorMin = Vector2.Zero;
        dusk.Rect.AnchorMax = new Vector2(1, DuskHeight);
        dusk.Rect.SizeDelta = Vector2.Zero;
    }

    private Image AddPicture(string name, float place)
    {
        var image = Kit.Icon(SceneObject, Resources.LoadSprite(name), 0, "Scenery");
        scenery.Add((place, image));
        return image;
    }

    private void Arrange()
    {
        var scale = Screen.Height / Screen.Reference.y;
        foreach (var (place, image) in scenery)
        {
            var size = image.Sprite!.PixelSize * scale;
            image.Rect.SizeDelta = size;
            image.Rect.AnchoredPosition = new Vector2(place * scale, 0);
            var isInSight = Screen.Width > Screen.Reference.x * scale && MathF.Abs(place) * scale - size.x / 2 < Screen.Width / 2;
            image.SceneObject.SetActive(place == 0 || isInSight);
        }
    }

    private void AddFire()
    {
        var fire = Kit.Box(SceneObject, "Fire");
        fire.Rect.AnchorMin = fire.Rect.AnchorMax = new Vector2(0.5f, FireHeight);
        var glow = Kit.Icon(fire, "glow-soft", 520);
        glow.Color = Color.FromHex("ff9a3c").WithAlpha(0.1f);
        Tween.Alpha(glow, 0.4f, 0.9f).Ease(Easing.Functions.SineEaseInOut).PingPong().Unscaled();
        for (var i = 0; i < SparkCount; i++)
        {
            var spark = Kit.Icon(fire, "spark", 22 + i % 3 * 9);
            var (side, height) = ((i * 3 % SparkCount - SparkCount / 2) * 26, 260 + i % 4 * 60);
            spark.Alpha = 0;
            Tween.Value(0, 1, 1.4f + i % 3 * 0.35f, way =>
            {
                spark.Rect.AnchoredPosition = new Vector2(side * way + 14 * MathF.Sin(way * 7 + side), 40 + height * way);
                spark.Alpha = MathF.Sin(way * MathF.PI);
            }, spark.SceneObject).Delay(i * 0.22f).Loop().Unscaled();
        }
    }
}
