namespace Quorvel.Pinegrove;

/// <summary>Fetches what the camp has found, or tells when there will be something.</summary>
public sealed class GlobalGeneratorButton : Behaviour, IWidget, IAnyGlobalGeneratorListener,
    IAnyCurrencyListener, IEnergyBoosterListener, IEnergyBoosterRemovedListener
{
    private readonly Contexts contexts = Contexts.sharedInstance;
    private readonly Subscriptions subscriptions = new();
    private ButtonRest rest = null!;
    private bool wasReady;

    public Button button = null!;
    public ObjectPreview preview = null!;
    public Label text = null!;

    /// <summary>Lets the seconds read as time.</summary>
    public SceneObject clock = null!;

    /// <summary>Says what it costs to fetch what is ready.</summary>
    public Label price = null!;

    private GameContext Game => contexts.game;

    private static bool HasEnergy => GameServices.Wallet.CanAfford(Constants.Currencies.ENERGY, Constants.Game.GLOBAL_GENERATOR_ENERGY_COST);

    public override void Build()
    {
        var size = Rect.SizeDelta.x;
        rest = button.SceneObject.Add<ButtonRest>(static rest => rest.whenShown = 0);
        preview = Kit.Preview(SceneObject, size * 0.56f);
        preview.Rect.AnchoredPosition = new Vector2(0, size * 0.06f);
        text = Kit.Plate(SceneObject, new Vector2(size * 0.92f, 50));
        var plate = text.SceneObject.Parent!;
        plate.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 22));
        clock = Kit.Icon(plate, "icon-clock", 52).SceneObject;
        clock.Rect.AnchoredPosition = new Vector2(-size * 0.3f, 1);
        price = Kit.Plate(SceneObject, new Vector2(size * 0.6f, 50));
        price.SceneObject.Parent!.Rect.CenterAt(Vector2.One, new Vector2(-size * 0.22f, -20));
        plate.Need<Image>().RaycastTarget = price.SceneObject.Parent!.Need<Image>().RaycastTarget = true; // they stand out of the round button
    }

    public void OnInitialize() => button.Clicked += OnClicked;

    public void OnAppear(IScreen screen)
    {
        subscriptions.ListenAll(Game, this);
        subscriptions.ListenAll(contexts.player.playerDataEntity!, this);
        price.Text = Constants.UI.SpriteTags.FormatCurrency(Constants.Currencies.ENERGY, Constants.Game.GLOBAL_GENERATOR_ENERGY_COST);
        if (ActionExtensions.GetActionContent(GeneralVariablesConfig.Instance.globalGeneratorAction) is { Count: > 0 } finds)
            preview.SetObjectId(finds.GetAt(0).Key);
        Draw();
    }

    public void OnDisappear(IScreen screen) => subscriptions.Clear();

    public void OnAnyGlobalGenerator(GameEntity entity, float timer, bool isGenerating, bool isReady) => Draw();

    /// <summary>On a full board the camp does not notice that energy comes and goes.</summary>
    public void OnAnyCurrency(PlayerEntity entity, Dictionary<string, double> dict, Dictionary<string, double> limits) => Draw();

    public void OnEnergyBooster(PlayerEntity entity, float remainingTime, float totalTime, int usageAmount) => Draw();

    public void OnEnergyBoosterRemoved(PlayerEntity entity) => Draw();

    /// <summary>The button may have missed changes while its screen was away.</summary>
    protected override void OnEnabled() => Draw();

    private void Draw()
    {
        if (!Game.hasGlobalGenerator)
            return;
        var (timer, isGenerating, isReady) = (Game.globalGenerator.timer, Game.globalGenerator.isGenerating, Game.globalGenerator.isReady);
        if (isReady && !wasReady)
            rest.ForTapping(ButtonRest.Price); // taps have hurried it, and the next one costs
        wasReady = isReady;
        text.Text = isReady ? "Deploy"
            : isGenerating ? $"{(int)MathF.Ceiling(GeneralVariablesConfig.Instance.globalGeneratorTime - timer)}"
            : HasEnergy ? "Full" : "No Energy";
        clock.SetActive(isGenerating && !isReady);
        // Without energy it says what for, whether something is ready or not. While energy is free there is no price.
        price.SceneObject.Parent!.SetActive(isReady && !contexts.player.playerDataEntity!.hasEnergyBooster || !HasEnergy);
        price.Color = HasEnergy ? Color.White : Palette.Missing;
    }

    private void OnClicked()
    {
        if (Game is { hasGlobalGenerator: true, globalGenerator.isGenerating: true })
        {
            Game.globalGeneratorEntity!.isTapped = true;
            Motion.Nudge(preview.SceneObject); // a second less is hard to see
        }
        else if (!HasEnergy)
            UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY, new OutOfEnergyPopupProperties { openLevelEntryPopupAfterPurchase = false });
        else
            FloatingTextManager.Instance.SayNoSpaceLeft(WorldCamera.Main!.ScreenToWorld(Input.Pointer));
    }
}
