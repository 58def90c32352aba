namespace Quorvel.Pinegrove;

/// <summary>Shows how many charges an object has left, and without any when the next one comes.</summary>
public sealed class TapStockContextUI : BoardBubble, ITapCounterListener, ITapCooldownListener
{
    public const string Path = "Prefabs/ContextUI/TapStockContextUI";

    private readonly Subscriptions subscriptions = new();
    private float maxCharge;

    private SceneObject foot = null!;

    /// <summary>The object is free, but the mist of its land still lies over it.</summary>
    private bool isInMist;

    public Slider slider = null!;
    public Image fillImage = null!;
    public Sprite greenSprite = null!;
    public Sprite orangeSprite = null!;
    public Sprite redSprite = null!;
    public SceneObject timerContainer = null!;
    public Label timerText = null!;

    private bool SpeaksBelow => gameEntity is { hasGridElement: true, gridElement: var place }
        && place.entityGrid.Get(EntityGrid.OBJECTS, place.position - new Vector2Int(0, 1), out var below) && below is { hasHint: true, hint.duration: > 0 };

    public override void Build()
    {
        const float barHeight = 34, timerHeight = 48;
        foot = Kit.Box(SceneObject, "Foot");
        var bar = Kit.Bar(foot, 124, barHeight);
        bar.Slider.Rect.AnchoredPosition = new Vector2(0, barHeight / 2 - Reach);
        timerText = Kit.Plate(foot, new Vector2(150, timerHeight));
        timerContainer = timerText.SceneObject.Parent!;
        timerContainer.Rect.AnchoredPosition = new Vector2(0, timerHeight / 2 - Reach);
        slider = bar.Slider;
        fillImage = bar.Fill;
        greenSprite = Kit.UiSprite("progress-fill");
        orangeSprite = Kit.UiSprite("progress-fill-orange");
        redSprite = Kit.UiSprite("progress-fill-red");
    }

    public void OnTapCounter(GameEntity entity, int counter, int currentTapCharge) => Draw(currentTapCharge);

    public void OnTapCooldown(GameEntity entity, float timer) => timerText.Text = UIUtils.FormatTime(timer);

    protected override void OnShow()
    {
        maxCharge = ConfigManager.GetConfigEntity(gameEntity)!.tapActionConfig.maxTapCharge;
        subscriptions.ListenAll(gameEntity, this);
        Draw(gameEntity.hasTapCounter ? gameEntity.tapCounter.currentTapCharge : maxCharge);
        if (gameEntity.hasTapCooldown)
            OnTapCooldown(gameEntity, gameEntity.tapCooldown.timer);
        isInMist = LiftingMist.IsSeen;
        OnFrame();
    }

    protected override void OnHide() => subscriptions.Clear();

    /// <summary>The words of the thing below reach up to here, and can be read for a moment only.</summary>
    protected override void OnFrame()
    {
        isInMist &= LiftingMist.IsSeen;
        foot.SetActive(!isInMist && !SpeaksBelow);
    }

    private void Draw(float charge)
    {
        slider.Value = charge / maxCharge;
        fillImage.Sprite = slider.Value >= 0.5f ? greenSprite : slider.Value <= 0.25f ? redSprite : orangeSprite;
        slider.SceneObject.SetActive(charge != 0);
        timerContainer.SetActive(charge == 0);
    }
}
