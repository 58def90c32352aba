namespace Quorvel.Pinegrove;

/// <summary>Celebrates a new level over the chest with its gift, and says what the level brings besides.</summary>
public sealed class LevelFeast : Behaviour
{
    private const float StarSize = 330;
    private const float StarHeight = 130;

    /// <summary>Above the chest. In a low window less is left of it, because the whole star is to be seen.</summary>
    private const float Height = 470;

    private const float Margin = 24;

    /// <summary>Seconds in which the words fold away.</summary>
    private const float FoldTime = 0.12f;

    private CanvasGroup group = null!;
    private AnimationPlayer star = null!;
    private SceneObject ribbon = null!;
    private Label number = null!;
    private Label news = null!;
    private Confetti confetti = null!;

    public static LevelFeast Build(SceneObject stage)
    {
        var place = Kit.Box(stage, "Feast", new Vector2(1080, 560));
        var rays = Kit.Icon(place, "ray-burst", 900);
        rays.Alpha = 0.55f;
        rays.Rect.AnchoredPosition = new Vector2(0, 120);
        rays.SceneObject.Add<RotateTransform>(static turn => turn.speed = 10);
        var body = Kit.Box(place, "Body", new Vector2(1080, 560));
        var picture = Kit.Icon(body, Kit.ObjectSprite("xp_3"), StarSize, "Star");
        picture.Rect.AnchoredPosition = new Vector2(0, StarHeight);
        var (ribbon, _) = Kit.Ribbon(body, "New level!");
        ribbon.RaycastTarget = false;
        ribbon.Rect.AnchoredPosition = new Vector2(0, -70);
        return place.Add<LevelFeast>(feast =>
        {
            feast.group = place.Add<CanvasGroup>();
            feast.star = body.Add<AnimationPlayer>(static player => player.Add(new AnimationClip("Jump", 0.7f)
                .Scale("", (0, 0), (0.3f, 1.18f), (0.45f, 0.94f), (0.58f, 1.03f), (0.7f, 1))
                .Rotate("Star", (0, -35), (0.3f, 8), (0.5f, -3), (0.7f, 0))));
            feast.ribbon = ribbon.SceneObject;
            feast.number = Kit.TextAt(picture.SceneObject, TextLook.Outlined(120), new Vector2(0, -8), new Vector2(220, 150));
            feast.news = Kit.TextAt(place, TextLook.Outlined(42) with { Color = Palette.PaleText }, new Vector2(0, -200), new Vector2(900, 120));
            feast.confetti = Confetti.Build(place);
            Kit.Sound(place, Constants.Audio.Clip.NEW_AREA_UNLOCKED);
        });
    }

    /// <param name="level">The one that the player has reached.</param>
    public void Begin(int level)
    {
        SceneObject.SetActive(true);
        Tween.CancelAll(SceneObject);
        group.Alpha = 1;
        var stage = (RectTransform)Transform.Parent!;
        var room = ((RectTransform)stage.Parent!).Size.y / 2 - stage.AnchoredPosition.y - StarHeight - StarSize / 2 - Margin;
        Rect.AnchoredPosition = new Vector2(0, MathF.Min(Height, room));
        number.Text = $"{level}";
        news.Text = PlayerLevelSystem.GetNews(level);
        foreach (var words in (SceneObject[])[news.SceneObject, ribbon])
        {
            Tween.CancelAll(words);
            words.Transform.LocalScale = Vector3.One;
        }
        star.Stop();
        star.Play("Jump");
        star.Sample();
        confetti.Throw();
    }

    /// <summary>The rewards take the place of the words.</summary>
    public void MakeRoom()
    {
        Fold(news.SceneObject);
        if (Rect.AnchoredPosition.y < Height)
            Fold(ribbon);
        if (SceneObject.ActiveSelf)
            confetti.Throw();
    }

    public void Leave(float seconds) => Tween.Alpha(group, 0, seconds);

    /// <summary>Whoever was quicker with the gift than with the words finds them in the card at the foot of the window.</summary>
    public void RepeatNews()
    {
        if (news.Text is { Length: > 0 } words)
            SelectedObjectPanel.Card?.Tell(new($"Level {number.Text}", words, Face: Kit.ObjectSprite("xp_3")));
    }

    private static void Fold(SceneObject words) => Tween.Scale(words, new Vector2(0, 1), FoldTime).Ease(Easing.Functions.QuadraticEaseIn);
}
