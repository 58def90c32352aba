using Quorvel.Framework;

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

    /// <summary>The object whose picture the chest has, unless just that lies in it. Without one it is of wood, and of gold for a fortune.</summary>
    public string? chest;

    /// <summary>A land opens as well. The chest comes when the player has seen its mist lift.</summary>
    public bool isLandFirst;

    /// <summary>The level that the rewards are for, which is celebrated.</summary>
    public int? level;
}

/// <summary>A chest drops in, opens at a tap, and at the next one its contents fly away.</summary>
public sealed partial class ConversationRewardPopup : Popup<ConversationRewardPopupProperties>
{
    private const double Fortune = 100;

    /// <summary>Seconds in which the view reaches a new land and its mist lifts.</summary>
    private const float TimeForLand = 1.6f;

    /// <summary>The chest comes when the hand has rested for so many seconds, or between two presses after so many in all.</summary>
    private const float Stillness = 0.5f, LongestWait = 6;

    private Action? onClose;
    private Routine? scene;
    private LevelFeast feast = null!;
    private Routine? promptFade;

    /// <summary>The chest, with its clips.</summary>
    public AnimationPlayer box = null!;
    public Image closedBox = null!;
    public Image openBox = null!;
    public CanvasGroup textCanvasGroup = null!;
    public Label promptText = null!;
    public ListController rewardList = null!;

    /// <summary>Covers the popup.</summary>
    public Button button = null!;

    /// <summary>Where rewards fly that have no place of their own on the screen.</summary>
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

    private static ChestContent Content => FloatingImageManager.Instance!.Chest;

    private IEnumerable<UIConversationRewardEntry> Entries =>
        rewardList.GetElements().Select(static element => element.Need<UIConversationRewardEntry>());

    [TerminalCommand("reward_test")]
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
        if (Properties is { sendRewardsToCamp: false })
            Content.Expect(rewards);
        var picture = Properties?.chest is { } chest && !rewards.ContainsKey(chest) ? chest : (rewards.GetValueOrDefault(Constants.Currencies.GOLD) >= Fortune ? "chest_3" : "chest_1");
        closedBox.Sprite = Kit.ObjectSprite(picture);
        openBox.Sprite = Kit.ObjectSprite(picture + "_open");
        // It is seen from one frame to the next.
        openBox.Sprite.DrawAhead(BoxSize * Transform.LocalScale.x);
        rewardList.CreateList<UIConversationRewardEntry>(rewards.Count, (i, entry) => entry.Set(rewards.GetAt(i).Key, i, rewards.GetAt(i).Value));
        feast.SceneObject.SetActive(false);
        scene?.Stop();
        promptFade?.Stop();
        textCanvasGroup.SceneObject.SetActive(false);
        CurrentState = State.ShowingBox;
        box.Stop();
        box.Play(boxIntroAnimName);
        box.Sample();
        box.SceneObject.SetActive(false);
        if (SceneObject.ActiveInHierarchy)
            OnAfterAppear();
    }

    protected override void OnBeforeAppear() => Cover(Properties is not { isLandFirst: true });

    protected override void OnAfterAppear()
    {
        scene?.Stop();
        if (Properties is not { isLandFirst: true })
        {
            Begin();
            return;
        }
        Cover(false);
        scene = SceneAttachment.AttachCoroutine(WaitForLand()); // also while the screens are hidden
    }

    protected override void OnBeforeDisappear() => TellClosed();

    protected override void OnAfterDisappear() => scene?.Stop();

    protected override void OnLateFrame() => Content.HideThings();

    private void TellClosed()
    {
        Pour();
        Content.Release();
        var callback = onClose;
        onClose = null;
        callback?.Invoke();
    }

    /// <summary>Whether the game behind the popup is dark and out of reach.</summary>
    private void Cover(bool isCovering)
    {
        darkenBackground = isCovering;
        button.SceneObject.SetActive(isCovering);
        UIManager.Instance!.popupLayer.UpdateDarkBackground();
    }

    /// <summary>The player may go on in the meantime, and what they have begun comes first.</summary>
    private IEnumerator<Wait?> WaitForLand()
    {
        var screens = UIManager.Instance!.popupLayer;
        var start = Time.Now;
        var hand = new RestingHand();
        while (Time.Now < start + TimeForLand || hand.Seconds < Stillness && (Time.Now < start + LongestWait || Input.Fingers.Count > 0 || screens.Top != this))
        {
            yield return null;
            hand.Watch(counts: screens.Top == this);
        }
        Begin();
    }

    private void Begin()
    {
        Cover(true);
        box.SceneObject.SetActive(true);
        if (Properties?.level is { } level)
            feast.Begin(level);
        Play(ShowBox());
    }

    private void Play(IEnumerator<Wait?> steps)
    {
        scene?.Stop();
        scene = StartRoutine(steps);
    }

    private IEnumerator<Wait?> ShowBox()
    {
        CurrentState = State.ShowingBox;
        box.Play(boxIntroAnimName);
        box.Queue(boxIdleAnimName);
        yield return Wait.Seconds(box.LengthOf(boxIntroAnimName));
        CurrentState = State.WaitingToOpen;
        ShowPrompt(Properties is { level: null } ? "A gift for you. Tap to open" : "Tap to open");
    }

    private IEnumerator<Wait?> Open()
    {
        HidePrompt();
        CurrentState = State.Opening;
        feast.MakeRoom();
        box.Play(boxOpenAnimName);
        yield return Wait.Seconds(boxOpenRewardsDelay);
        var start = box.Transform.Position;
        foreach (var reveal in Entries.Select(entry => StartRoutine(entry.Reveal(start))).ToArray())
            yield return reveal;
        CurrentState = State.WaitingToCollect;
        ShowPrompt("Tap to collect");
    }

    private IEnumerator<Wait?> Collect()
    {
        CurrentState = State.Collecting;
        HidePrompt();
        // What the player sees now can be pressed, and nothing stands in front of it.
        Cover(false);
        box.Play("Leave");
        feast.Leave(LeaveTime);
        if (Properties is { level: not null })
            feast.RepeatNews();
        Pour();
        foreach (var flight in Entries.Select(entry => StartRoutine(entry.Collect(PlaceOf(entry.Id)))).ToArray())
            yield return flight;
        Close();
    }

    /// <summary>Where the player will find the reward: on the board, among the gifts that wait, or in a counter.</summary>
    private Vector3 PlaceOf(string id)
    {
        if (Properties?.sendRewardsToCamp == true)
            return collectCampTarget.Position;
        return Content.Find(id) switch
        {
            { isIncomingItem: false, hasPosition: true } thing => thing.position.value,
            { } => FloatingImageManager.Instance!.PlaceOf(GiftBox.Id),
            null => FloatingImageManager.Instance!.PlaceOf(id),
        } ?? collectTarget.Position;
    }

    /// <summary>Coins and their like run out of their reward into the counters.</summary>
    private void Pour()
    {
        foreach (var entry in Entries.Where(static entry => Content.AmountOf(entry.Id) > 0))
        {
            FloatingImageManager.Instance!.Fly(entry.Id, entry.Id, entry.ScreenPoint, Math.Min((int)Content.TakeOut(entry.Id), FloatingImageManager.MostIcons), scaleDown: false);
            entry.Empty();
        }
    }

    private void ShowPrompt(string text)
    {
        if (textCanvasGroup.SceneObject.ActiveSelf)
            return;
        promptText.Text = text;
        promptFade?.Stop();
        textCanvasGroup.SceneObject.SetActive(true);
        textCanvasGroup.Alpha = 0;
        promptFade = StartRoutine(Fade(0.5f, 0.2f, to: 1));
    }

    private void HidePrompt()
    {
        if (!textCanvasGroup.SceneObject.ActiveSelf)
            return;
        promptFade?.Stop();
        promptFade = StartRoutine(Fade(0, 0.1f, to: 0));
    }

    private IEnumerator<Wait?> Fade(float delay, float duration, float to)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        // A tap may come before the words can be seen; then nothing flashes up.
        var from = textCanvasGroup.Alpha;
        for (var elapsed = 0f; elapsed < duration; elapsed += Time.DeltaTime)
        {
            textCanvasGroup.Alpha = from + (to - from) * elapsed / duration;
            yield return null;
        }
        textCanvasGroup.Alpha = to;
        textCanvasGroup.SceneObject.SetActive(to > 0);
    }
}
