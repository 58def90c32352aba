namespace Quorvel.Pinegrove;

/// <summary>One tier of a live event's reward track.</summary>
public sealed class UIGameEventRewardEntry : Behaviour
{
    private const float PostHeight = 17;

    /// <summary>From the bar's middle. What a medal says hides no other one.</summary>
    private const float WordsBelow = 185;

    private float size, barHeight, barEdge;
    private SceneObject medal = null!;
    private Image ground = null!;
    private Image mark = null!;

    /// <summary>What it says to whoever presses it.</summary>
    public Func<string>? explain;

    public SceneObject background = null!;
    public SceneObject backgroundCompleted = null!;
    public SceneObject checkmark = null!;
    public SceneObject uncompletedHighlight = null!;
    public SceneObject completedHighlight = null!;
    public Image image = null!;
    public ObjectPreview objectPreview = null!;

    public bool IsCompleted { get; private set; }

    /// <summary>A tier that has been reached is kept for the end of the event: it shows a clock until then, and a tick once its gift can be taken.</summary>
    public bool IsForLater
    {
        set
        {
            ground.Sprite = Kit.UiSprite(value ? "tier-kept" : "tier-done");
            mark.Sprite = Kit.UiSprite(value ? "icon-clock" : "icon-tick");
        }
    }

    /// <summary>Stands on a post over its place on the bar, which it marks with a thin line.</summary>
    public static void Build(SceneObject entry, float size, float barHeight, float barEdge) =>
        entry.Add<UIGameEventRewardEntry>(tier => (tier.size, tier.barHeight, tier.barEdge) = (size, barHeight, barEdge));

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(size, barHeight);
        Rect.CenterAt(new Vector2(0, 0.5f));
        Line("Mark", new Vector2(4, barHeight - 2 * barEdge), 0, Palette.Ink.WithAlpha(0.35f));
        Line("Post", new Vector2(10, PostHeight + 12), (barHeight + PostHeight) / 2, Palette.Ink);
        medal = Kit.Box(SceneObject, "Medal", new Vector2(size, size));
        medal.Rect.AnchoredPosition = new Vector2(0, (barHeight + size) / 2 + PostHeight);
        uncompletedHighlight = Kit.Box(medal, "Missed", new Vector2(size, size));
        Kit.Icon(uncompletedHighlight, "glow-soft", size * 2).Color = Palette.Glow;
        Kit.Icon(uncompletedHighlight, "ring-burst", size * 1.4f);
        var kept = Kit.Icon(medal, "glow-soft", size * 1.7f);
        kept.Color = Palette.Go.WithAlpha(0.5f);
        completedHighlight = kept.SceneObject;
        medal.Add<Image>(static area => area.Color = Color.Clear); // what is drawn lets touches through
        Kit.Pressable(medal).Clicked += () => FloatingTextManager.Instance.Answer(explain!(), Rect.LocalToScreen(new Vector2(0, -WordsBelow)));
        background = Kit.Icon(medal, "button-round", size).SceneObject;
        ground = Kit.Icon(medal, "tier-done", size);
        backgroundCompleted = ground.SceneObject;
        (objectPreview, image) = Kit.RecordPicture(medal, size * 0.62f);
        objectPreview.Rect.AnchoredPosition = image.Rect.AnchoredPosition = new Vector2(0, size * 0.02f);
        mark = Kit.Icon(medal, "icon-tick", size * 0.48f);
        mark.Rect.AnchoredPosition = new Vector2(size * 0.36f, -size * 0.32f);
        checkmark = mark.SceneObject;

        void Line(string name, Vector2 lineSize, float y, Color color)
        {
            var line = Kit.Box(SceneObject, name, lineSize);
            line.Rect.AnchoredPosition = new Vector2(0, y);
            line.Add<Image>(post => (post.Color, post.RaycastTarget) = (color, false));
        }
    }

    /// <param name="id">The record of what the tier gives; none shows an empty place.</param>
    public void Set(string? id, bool isCompleted, bool highlight)
    {
        image.Color = Color.White;
        if (id == null)
        {
            image.SceneObject.SetActive(false);
            objectPreview.SceneObject.SetActive(false);
        }
        else
        {
            RecordPicture.Show(id, objectPreview, image, prefersObject: true);
        }
        Set(isCompleted, highlight);
    }

    public void Set(bool isCompleted, bool highlight)
    {
        IsCompleted = isCompleted;
        completedHighlight.SetActive(highlight && isCompleted);
        uncompletedHighlight.SetActive(highlight && !isCompleted);
        background.SetActive(!isCompleted);
        backgroundCompleted.SetActive(isCompleted);
        checkmark.SetActive(isCompleted);
    }

    /// <summary>The tier has just been reached. The last one is the greatest prize.</summary>
    public void Celebrate(bool isLast)
    {
        AppServices.Audio.PlayEffect(isLast ? Constants.Audio.Clip.DAILY_QUEST_COMPLETED : Constants.Audio.Clip.DAILY_QUEST_REQUIREMENTSMET);
        Tween.CancelAll(medal, complete: true);
        medal.Transform.LocalScale = Vector3.One * 1.25f;
        Tween.Scale(medal, 1, 0.3f).Delay(isLast ? 1.2f : 0).Ease(Easing.Functions.BackEaseOut);
        checkmark.Transform.LocalScale = Vector3.Zero;
        Tween.Scale(checkmark, 1, 0.2f).Delay(0.1f).Ease(Easing.Functions.BackEaseOut);
    }
}
