namespace Quorvel.Pinegrove;

/// <summary>The bubble over a generator: what it will bring, and by its one button what can be done about it now.</summary>
public sealed class GeneratorContextUI : BoardBubble, IGeneratorListener, IGeneratingListener, IGeneratingRemovedListener,
    IGeneratorRequirementProgressionListener, IRenovationAnimationListener, IRenovationAnimationRemovedListener
{
    public const string Path = "Prefabs/ContextUI/GeneratorContextUI";

    public const string NOT_READY_TO_START = "not_ready_to_start";
    public const string READY_TO_START = "ready_to_start";
    public const string GENERATING_P = "generating_p";
    public const string GENERATING_O = "generating_o";
    public const string READY_TO_COLLECT = "ready_to_collect";

    private readonly Subscriptions subscriptions = new();

    /// <summary>The seed whose outcome is shown; -1 shows one that may come.</summary>
    private int storage;

    public Button fillButton = null!;
    public UIState state = null!;
    public ObjectPreview previewObject = null!;
    public Image previewImage = null!;

    /// <summary>Shows what the generator is to be fed with.</summary>
    public Image foodImage = null!;

    private int FirstSeed => gameEntity.generator.actionStorage is [var seed, ..] ? seed : -1;

    public override void Build()
    {
        // The middle of the thing stays free for the finger.
        const float size = 76, height = size * 144 / 128;
        const float middle = -height / 2;
        // Whoever taps on what is ready collects it, on the sign as on the thing. So there it may be larger, to be read from afar.
        const float readySize = 1.3f;
        // What works by itself all day is to be seen itself.
        const float idleSize = 0.6f;
        var sign = Kit.Box(SceneObject, "Sign");
        sign.Rect.AnchoredPosition = new Vector2(0, Reach);
        var shine = Kit.Icon(sign, "glow-soft", size * 2.3f).SceneObject;
        shine.Rect.AnchoredPosition = new Vector2(0, middle + 7);
        var box = Kit.Icon(sign, "bubble-context", size);
        box.Rect.SizeDelta = new Vector2(size, height);
        box.Rect.AnchoredPosition = new Vector2(0, middle);
        box.RaycastTarget = true;
        var face = Kit.Box(box.SceneObject, "Face", new Vector2(size, size) * 0.6f);
        face.Rect.AnchoredPosition = new Vector2(0, size * 0.09f);
        (previewObject, previewImage) = Kit.RecordPicture(face, size * 0.78f);
        var faded = face.Add<CanvasGroup>();
        var (hungry, fed, busy, done) = (Mark("icon-feed", 0.56f), Mark("icon-play"), Mark("icon-clock", 0.62f), Mark("icon-tick", 0.5f));
        fillButton = Kit.Pressable(box.SceneObject);
        foodImage = hungry.Need<Image>();
        state = SceneObject.Add<UIState>(states => states.states =
        [
            new(NOT_READY_TO_START, hungry), new(READY_TO_START, fed), new(GENERATING_P, busy), new(GENERATING_O, busy), new(READY_TO_COLLECT, shine, done),
        ]);
        // Seen from afar, the colour tells what is ready and what still takes its time.
        Colour(GENERATING_P, "bubble-busy", 0.5f);
        Colour(GENERATING_O, "bubble-busy", 0.5f);
        Colour(READY_TO_COLLECT, "bubble-ready", 1);
        Size(READY_TO_COLLECT, readySize);
        Size(GENERATING_O, idleSize);
        // Nothing can be done about a generator that works by itself, so it lets the fingers through to the board.
        state.AddEnterListener(GENERATING_O, () => box.RaycastTarget = false);
        state.AddExitListener(GENERATING_O, () => box.RaycastTarget = true);
        // Many collect with two quick taps, and the second does not mean the window.
        var rest = box.SceneObject.Add<ButtonRest>(static rest => rest.whenShown = 0);
        state.AddExitListener(READY_TO_COLLECT, () => rest.For(ButtonRest.Price));

        void Size(string name, float scale)
        {
            state.AddEnterListener(name, () => sign.Transform.LocalScale = Vector3.One * scale);
            state.AddExitListener(name, () => sign.Transform.LocalScale = Vector3.One);
        }

        void Colour(string name, string picture, float alpha)
        {
            state.AddEnterListener(name, () => (box.Sprite, faded.Alpha) = (Kit.UiSprite(picture), alpha));
            state.AddExitListener(name, () => (box.Sprite, faded.Alpha) = (Kit.UiSprite("bubble-context"), 1));
        }

        SceneObject Mark(string icon, float part = 0.44f)
        {
            var mark = Kit.Icon(box.SceneObject, icon, size * part);
            mark.Rect.AnchoredPosition = new Vector2(size * 0.36f, -size * 0.16f);
            return mark.SceneObject;
        }
    }

    public void OnGenerator(
        GameEntity entity, OrderedDictionary<string, int>? objectRequirements, OrderedDictionary<string, int>? currencyRequirements,
        List<int> actionStorage, float remainingTime, int lastSeed)
    {
        UpdateState();
        if (FirstSeed != storage)
            UpdatePreview();
    }

    public void OnGenerating(GameEntity entity, float duration, float generateTime) => UpdateState();

    public void OnGeneratingRemoved(GameEntity entity) => UpdateState();

    public void OnGeneratorRequirementProgression(
        GameEntity entity, OrderedDictionary<string, List<GameEntity>> currentObjectAmounts, bool currentCurrencyAffordability) => UpdateState();

    public void OnRenovationAnimation(GameEntity entity) => UpdateState();

    public void OnRenovationAnimationRemoved(GameEntity entity) => UpdateState();

    protected override void OnAwake() => fillButton.Clicked += OnFillButtonClicked;

    protected override void OnShow()
    {
        subscriptions.ListenAll(gameEntity, this);
        UpdateState();
        UpdatePreview();
    }

    protected override void OnHide() => subscriptions.Clear();

    private void UpdateState()
    {
        var generator = gameEntity.generator;
        var isFed = generator.IsFed();
        if (generator.actionStorage.Count > 0)
            state.SetState(READY_TO_COLLECT);
        else if (gameEntity.hasGenerating)
            state.SetState(isFed ? GENERATING_P : GENERATING_O);
        else if (isFed)
            state.SetState(gameEntity.IsAllRequirementsFilled() ? READY_TO_START : NOT_READY_TO_START);
        fillButton.SceneObject.SetActive(!gameEntity.isRenovationAnimation);
    }

    private void UpdatePreview()
    {
        storage = FirstSeed;
        foodImage.Sprite = gameEntity.generator.objectRequirements?.Keys.FirstOrDefault() is { } food ? Kit.Drawing(food).Icon : Kit.UiSprite("icon-feed");
        RecordPicture.ShowContent(ConfigManager.GetConfigEntity(gameEntity)!.generatorConfig.action, previewObject, previewImage, storage);
    }

    private void OnFillButtonClicked()
    {
        switch (state.CurrentState)
        {
            case READY_TO_START or NOT_READY_TO_START:
                UIManager.Instance!.ShowPopup(UIIDs.Popups.GENERATOR, new GeneratorPopupProperties { entity = gameEntity });
                break;
            case GENERATING_P:
                UIManager.Instance!.ShowPopup(UIIDs.Popups.FINISH_GENERATOR, new FinishGeneratorPopupProperties { entity = gameEntity });
                break;
            case READY_TO_COLLECT:
                gameEntity.isTapped = true;
                break;
        }
    }
}
