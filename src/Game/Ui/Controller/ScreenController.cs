namespace Quorvel.Pinegrove;

/// <summary>The one base of all screens, whatever they are told when they are shown.</summary>
public abstract class ScreenMono : Behaviour
{
    /// <summary>Given by <see cref="Screens"/>.</summary>
    public string id = "";

    /// <summary>The worlds that the screen tells of.</summary>
    protected Contexts Contexts { get; } = Contexts.sharedInstance;

    protected PlayerEntity Player => Contexts.player.playerDataEntity!;
}

/// <summary>
/// Shows and hides one screen: its hooks in a fixed order, its transitions, its widgets, and no touches meanwhile.
/// Screens rest at first, so buttons are bound in <see cref="OnInitialized"/>, not on waking.
/// </summary>
public abstract class ScreenController<TProperties> : ScreenMono, IScreen where TProperties : class, IScreenProperties
{
    private readonly List<ITransition> activeInTransitions = [];
    private readonly List<ITransition> activeOutTransitions = [];
    private List<IWidget> widgets = [];
    private CanvasGroup canvasGroup = null!;
    private Action? currentHideCallback;

    public string ID => id;

    public Action<string>? OnCloseRequest { get; set; }

    /// <summary>What the screen was told at its last showing.</summary>
    public TProperties? Properties { get; private set; }

    /// <summary>What the screen was told when it appeared. A window about one thing keeps to it when it is asked for anew while it is seen.</summary>
    protected TProperties Shown { get; private set; } = null!;

    /// <summary>What the screen listens to while it is seen. It is emptied when the screen goes.</summary>
    protected Subscriptions Subscriptions { get; } = new();

    public Type GetPropertiesType() => typeof(TProperties);

    public virtual void Init()
    {
        canvasGroup = SceneObject.Need<CanvasGroup>();
        widgets = SceneObject.GetAllInChildren<IWidget>(includeInactive: true);
        OnInitialized();
        foreach (var widget in widgets)
            widget.OnInitialize();
    }

    public void Show(IScreenProperties? properties)
    {
        var next = (TProperties?)properties;
        // First of all, or the end of the last showing would clear away what this one has prepared.
        if (activeOutTransitions.Count > 0)
        {
            Cancel(activeOutTransitions, TransitionType.Disappear);
            CompleteHide();
        }
        canvasGroup.BlocksRaycasts = true;
        Properties = next;
        OnPropertiesSet();
        foreach (var widget in widgets)
            widget.OnPropertiesSet(this);
        if (SceneObject.ActiveInHierarchy)
            return;

        canvasGroup.Interactable = false;
        Subscriptions.Clear();
        Shown = next!;
        OnBeforeAppear();
        SceneObject.SetActive(true);
        Animate(activeInTransitions, TransitionType.Appear, CompleteShow);
    }

    public void Hide(Action? onHided)
    {
        currentHideCallback = onHided;
        // First, or its widgets would begin to listen when they have just been told to stop.
        if (activeInTransitions.Count > 0)
        {
            Cancel(activeInTransitions, TransitionType.Appear);
            CompleteShow();
        }
        foreach (var widget in widgets)
            widget.OnDisappear(this);
        canvasGroup.Interactable = false;
        LetThrough();
        OnBeforeDisappear();
        Subscriptions.Clear();
        Animate(activeOutTransitions, TransitionType.Disappear, CompleteHide);
    }

    /// <summary>Asks the screen's manager to hide it.</summary>
    public void Close() => OnCloseRequest?.Invoke(id);

    /// <summary>What is left of the screen is only to be looked at.</summary>
    protected void LetThrough() => canvasGroup.BlocksRaycasts = false;

    protected virtual void OnInitialized() { }

    protected virtual void OnPropertiesSet() { }

    protected virtual void OnBeforeAppear() { }

    protected virtual void OnAfterAppear() { }

    protected virtual void OnBeforeDisappear() { }

    protected virtual void OnAfterDisappear() { }

    /// <summary>Plays the transitions that the screen has now: lists are filled anew for each showing.</summary>
    private void Animate(List<ITransition> active, TransitionType type, Action onComplete)
    {
        var transitions = SceneObject.GetAllInChildren<ITransition>(includeInactive: true);
        active.Clear();
        if (transitions.Count == 0)
            onComplete();
        foreach (var transition in transitions)
        {
            active.Add(transition);
            transition.Animate(type, () =>
            {
                if (active.Remove(transition) && active.Count == 0)
                    onComplete();
            });
        }
    }

    private static void Cancel(List<ITransition> active, TransitionType type)
    {
        foreach (var transition in active)
            transition.Cancel(type);
        active.Clear();
    }

    private void CompleteShow()
    {
        OnAfterAppear();
        foreach (var widget in widgets)
            widget.OnAppear(this);
        canvasGroup.Interactable = true;
    }

    private void CompleteHide()
    {
        SceneObject.SetActive(false);
        OnAfterDisappear();
        canvasGroup.Interactable = true;
        var callback = currentHideCallback;
        currentHideCallback = null;
        callback?.Invoke();
    }
}
