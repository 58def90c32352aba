namespace Quorvel.Pinegrove;

/// <summary>Rewards that have been given already, for the player to unpack.</summary>
public sealed class ConversationRewardPopupProperties : PopupProperties
{
    /// <summary>Ids of currencies and objects with their amounts.</summary>
    public OrderedDictionary<string, double> rewards = [];

    /// <summary>Called when the popup begins to disappear, whatever closes it.</summary>
    public Action? onClose;

    /// <summary>The rewards wait in the home camp.</summary>
    public bool sendRewardsToCamp;
}

/// <summary>A chest drops in, opens at a tap, and at the next one its contents fly away.</summary>
public sealed partial class ConversationRewardPopup : Popup<ConversationRewardPopupProperties>
{
    private const double Fortune = 100;

    private const float LightingTime = 0.5f;

    private Image night = null!;
    private CanvasGroup clearing = null!;
    private DriftingLights fireflies = null!;
    private Image stump = null!;
    private Confetti confetti = null!;

    /// <summary>Spreads where the rewards have sunk into the ground.</summary>
    private Image landing = null!;
    private Action? onClose;
    private Routine? scene;

    /// <summary>The chest, with its clips.</summary>
    public AnimationPlayer box = null!;
    public Image closedBox = null!;
    public Image openBox = null!;
    public CanvasGroup textCanvasGroup = null!;
    public Label promptText = null!;
    public ListController rewardList = null!;

    /// <summary>Covers the popup.</summary>
    public Button button = null!;

    public Transform collectTarget = null!;
    public Transform collectCampTarget = null!;
    public float boxOpenRewardsDelay = 0.3f;
    public string boxIntroAnimName = "Intro";
    public string boxIdleAnimName = "Idle";
    public string boxOpenAnimName = "Open";

    public enum State
    {
        ShowingBox = 0,
        WaitingToOpen = 1,
        Opening = 2,
        WaitingToCollect = 3,
        Collecting = 4,
    }

    public State CurrentState { get; private set; }

    private IEnumerable<UIConversationRewardEntry> Entries =>
        rewardList.GetElements().Select(static element => element.Need<UIConversationRewardEntry>());

    public static void Test() => UIManager.Instance!.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties
    {
        rewards = new() { ["levelup_chest_1"] = 1, ["energy_chest_1"] = 1, ["gold"] = 100 },
    });

    public void OnClicked()
    {
        switch (CurrentState)
        {
            case State.WaitingToOpen:
                Play(Open());
                AnalyticsUtils.SendUIEvent("open", nameof(ConversationRewardPopup));
                break;
            case State.WaitingToCollect:
                Play(Collect());
                AnalyticsUtils.SendUIEvent("collect", nameof(ConversationRewardPopup));
                break;
        }
    }

    protected override void OnInitialized() => button.Clicked += OnClicked;

    protected override void OnPropertiesSet()
    {
        // Another reward may come while this one is still being unpacked.
        TellClosed();
        onClose = Properties?.onClose;
        var rewards = Properties?.rewards ?? [];
        var picture = rewards.GetValueOrDefault(Constants.Currencies.GOLD) >= Fortune ? "chest_3" : "chest_1";
        closedBox.Sprite = Kit.ObjectSprite(picture);
        openBox.Sprite = Kit.ObjectSprite(picture + "_open");
        // It is seen from one frame to the next.
        openBox.Sprite.DrawAhead(BoxSize * Transform.LocalScale.x);
        rewardList.CreateList<UIConversationRewardEntry>(rewards.Count, (i, entry) => entry.Set(rewards.GetAt(i).Key, i));
        scene?.Stop();
        Motion.Hide(textCanvasGroup);
        CurrentState = State.ShowingBox;
        box.Stop();
        box.Play(boxIntroAnimName);
        box.Sample();
        box.SceneObject.SetActive(false);
        foreach (var part in (ReadOnlySpan<SceneObject>)[night.SceneObject, clearing.SceneObject, stump.SceneObject])
            Tween.CancelAll(part);
        (night.Alpha, clearing.Alpha, stump.Alpha, landing.Alpha) = (1, 0, 0, 0);
        if (SceneObject.ActiveInHierarchy)
            OnAfterAppear();
    }

    protected override void OnAfterAppear()
    {
        box.SceneObject.SetActive(true);
        Play(ShowBox());
    }

    protected override void OnBeforeDisappear() => TellClosed();

    /// <summary>The next gift's chest is closed, and an open one would be heard as soon as the popup is there.</summary>
    protected override void OnAfterDisappear() => openBox.SceneObject.SetActive(false);

    private void TellClosed()
    {
        var callback = onClose;
        onClose = null;
        callback?.Invoke();
    }

    private void Play(IEnumerator<Wait?> steps)
    {
        scene?.Stop();
        scene = StartRoutine(steps);
    }

    private IEnumerator<Wait?> ShowBox()
    {
        CurrentState = State.ShowingBox;
        Light(1, LightingTime);
        fireflies.Gather(stump.Rect);
        box.Play(boxIntroAnimName);
        box.Queue(boxIdleAnimName);
        yield return Wait.Seconds(box.LengthOf(boxIntroAnimName));
        CurrentState = State.WaitingToOpen;
        ShowPrompt("A gift for you. Tap to open");
    }

    private IEnumerator<Wait?> Open()
    {
        HidePrompt();
        CurrentState = State.Opening;
        box.Play(boxOpenAnimName);
        yield return Wait.Seconds(boxOpenRewardsDelay);
        confetti.Throw();
        var start = box.Transform.Position;
        foreach (var reveal in Entries.Select(entry => entry.StartRoutine(entry.Reveal(start))).ToArray())
            yield return reveal;
        PlaceTarget();
        CurrentState = State.WaitingToCollect;
        ShowPrompt(Properties?.sendRewardsToCamp == true ? "Tap to send all this home. You will find it there" : "Tap to collect");
    }

    private IEnumerator<Wait?> Collect()
    {
        CurrentState = State.Collecting;
        HidePrompt();
        LetThrough();
        UIManager.Instance!.popupLayer.LetLightBack(this);
        box.Play("Leave");
        Tween.Alpha(night, 0, LeaveTime);
        Light(0, LeaveTime);
        PlaceTarget(); // the window may have changed since the rewards have been waiting
        var target = (Properties?.sendRewardsToCamp == true ? collectCampTarget : collectTarget).Position;
        foreach (var flight in Entries.Select(entry => entry.StartRoutine(entry.Collect(target))).ToArray())
            yield return flight;
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.GOLD_GAINED);
        landing.Alpha = 1;
        landing.Transform.Position = target;
        landing.Transform.LocalScale = Vector3.One * 0.2f;
        Tween.Scale(landing.SceneObject, 1, LeaveTime).Ease(Easing.Functions.QuadraticEaseOut);
        Close();
    }

    /// <summary>All goes where the player will look for it: to the new thing, which greets then, or else to the first counter that has grown.</summary>
    private void PlaceTarget()
    {
        var rewards = (Properties?.rewards ?? []).Keys;
        if (UIManager.Instance!.SceneObject.GetInChildren<UnseenLandings>()!.FindPlace(rewards) is { } place)
            collectTarget.Position = place;
        else if (FloatingImageManager.Instance?.targets.Find(target => rewards.Contains(target.id)) is { } counter)
            collectTarget.Position = counter.transform.Position;
        else
            collectTarget.SceneObject.Rect.AnchoredPosition = Vector2.Zero;
    }

    private void Light(float alpha, float seconds)
    {
        Tween.Alpha(clearing, alpha, seconds);
        Tween.Alpha(stump, alpha, seconds);
    }

    private void ShowPrompt(string text)
    {
        promptText.Text = text;
        Motion.FadeIn(textCanvasGroup, 0.2f).Delay(0.5f);
    }

    private void HidePrompt()
    {
        Tween.CancelAll(textCanvasGroup.SceneObject);
        Tween.Alpha(textCanvasGroup, 0, 0.1f);
    }
}
