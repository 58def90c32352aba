namespace Quorvel.Pinegrove;

/// <summary>Shows how many charges an object has left, and without any when the next one comes.</summary>
public sealed class TapStockContextUI : BoardBubble, ITapCounterListener, ITapCooldownListener
{
    public const string Path = "Prefabs/ContextUI/TapStockContextUI";

    private readonly Subscriptions subscriptions = new();
    private float maxCharge;

    public Slider slider = null!;
    public Image fillImage = null!;
    public Sprite greenSprite = null!;
    public Sprite orangeSprite = null!;
    public Sprite redSprite = null!;
    public SceneObject timerContainer = null!;
    public Label timerText = null!;

    public static void Build(SceneObject bubble)
    {
        const float barHeight = 34, timerHeight = 48;
        var bar = Kit.Bar(bubble, 124, barHeight);
        bar.Slider.Rect.AnchoredPosition = new Vector2(0, barHeight / 2 - Reach);
        var timer = Kit.Plate(bubble, new Vector2(150, timerHeight));
        timer.Rect.Parent!.SceneObject.Rect.AnchoredPosition = new Vector2(0, timerHeight / 2 - Reach);
        bubble.Add<TapStockContextUI>(view =>
        {
            view.slider = bar.Slider;
            view.fillImage = bar.Fill;
            view.greenSprite = Kit.UiSprite("progress-fill");
            view.orangeSprite = Kit.UiSprite("progress-fill-orange");
            view.redSprite = Kit.UiSprite("progress-fill-red");
            view.timerContainer = timer.Rect.Parent!.SceneObject;
            view.timerText = timer;
        });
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
    }

    protected override void OnHide() => subscriptions.Clear();

    private void Draw(float charge)
    {
        slider.Value = charge / maxCharge;
        fillImage.Sprite = slider.Value >= 0.5f ? greenSprite : slider.Value <= 0.25f ? redSprite : orangeSprite;
        slider.SceneObject.SetActive(charge != 0);
        timerContainer.SetActive(charge == 0);
    }
}
