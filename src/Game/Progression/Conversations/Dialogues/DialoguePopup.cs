using System.Globalization;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Plays a talk: who stands where, what is said, and what the player answers.</summary>
public sealed partial class DialoguePopup : Popup<DialoguePopupProperties>
{
    private const float BoxDelay = 0.2f;
    private const float BoxTime = 0.3f;
    private const float NameTime = 0.2f;
    private const float HintTime = 0.3f;
    private const float StepTime = 0.5f;
    private const float SkipDelay = 1;

    /// <summary>Kept free on both sides of the text box.</summary>
    private const float BoxMargin = 60;

    private Dialogue? currentDialogue;
    private DialogueBackground background = null!;
    private Action? onFinished;
    private UIDialogueActor? speaker;
    private string? lastActor;
    private double statementShowTime;

    public UIDialogueActorSlots leftSlots = null!;
    public UIDialogueActorSlots rightSlots = null!;
    public TextBoxPosition[] textBoxPositions = [];

    /// <summary>Moves to one of the positions, and the text box with it.</summary>
    public RectTransform container = null!;
    public CanvasGroup textBox = null!;
    public RevealText text = null!;
    public ListController choices = null!;

    /// <summary>Covers the screen.</summary>
    public Button nextButton = null!;
    public Button skipButton = null!;
    public CanvasGroup actorNameContainer = null!;
    public Label actorNameText = null!;
    public CanvasGroup tapToContinueText = null!;

    internal StatementData? CurrentLine => currentDialogue?.GetNextStatement();

    public readonly record struct TextBoxPosition(string name, Transform position);

    public static void LoadDialogue(string dialogueId) =>
        UIManager.Instance!.ShowPopup(UIIDs.Popups.DIALOGUE, new DialoguePopupProperties { dialogueId = dialogueId });

    protected override void OnInitialized()
    {
        background = new DialogueBackground(SceneObject, stage.Front);
        nextButton.Clicked += OnNextClicked;
        skipButton.Clicked += OnSkipClicked;
        text.OnAnimationComplete += OnTextRevealed;
        leftSlots.OnActiveActorChanged += OnActiveActorChanged;
        rightSlots.OnActiveActorChanged += OnActiveActorChanged;
    }

    protected override void OnPropertiesSet()
    {
        lastActor = null;
        speaker = null;
        onFinished = Properties!.onFinished;
        Motion.Hide(actorNameContainer, textBox, tapToContinueText, skipButton.SceneObject.Need<CanvasGroup>());
        choices.ClearList();
        currentDialogue = Load(Properties!.dialogueId);
        background.SetBackground(currentDialogue?.GetCurrentBackground());
        if (SceneObject.ActiveInHierarchy)
            OnAfterAppear();
    }

    protected override void OnBeforeAppear()
    {
        Subscriptions.Add(() => Screen.Resized += FitWindow, () => Screen.Resized -= FitWindow);
        FitWindow();
    }

    /// <summary>Also in the middle of a line.</summary>
    private void FitWindow() => stage.Arrange(CurrentLine);

    protected override void OnAfterAppear() => StartRoutine(Begin());

    /// <summary>The talk's picture is bright, so the game must not be dark when it comes to light behind that.</summary>
    protected override void OnBeforeDisappear() => UIManager.Instance!.popupLayer.UpdateDarkBackground();

    /// <summary>A talk that is broken must not keep the story from going on.</summary>
    private Dialogue? Load(string id)
    {
        try
        {
            var dialogue = Dialogue.Load(id);
            leftSlots.InitializeActors(dialogue.Data);
            rightSlots.InitializeActors(dialogue.Data);
            dialogue.onDialogueStatementChanged += ShowStatement;
            dialogue.onDialogueFinished += Finish;
            return dialogue;
        }
        catch (Exception exception)
        {
            ErrorReporting.RecordException("Invalid dialogue", $"'{id}' cannot be played: {exception.Message}");
            return null;
        }
    }

    /// <summary>The first talk of a stage is opened before the splash screen has gone.</summary>
    private IEnumerator<Wait?> Begin()
    {
        while (!UIManager.Instance!.SplashScreen.IsGone)
            yield return null;
        if (currentDialogue == null)
            Finish();
        else
            ShowStatement();
    }

    private void ShowStatement()
    {
        statementShowTime = Time.Now;
        var statement = currentDialogue!.GetNextStatement();
        stage.PlaceTextBox(statement);
        leftSlots.SetActors(statement.actors);
        rightSlots.SetActors(statement.actors);
        background.SetBackground(currentDialogue.GetCurrentBackground());

        var active = statement.actors.Find(static actor => actor.active);
        var isLeft = active?.position == "left";
        (isLeft ? leftSlots : rightSlots).SceneObject.SetAsLastSibling();
        stage.MakeRoom(statement.actors, StepTime);
        var name = active?.actorId ?? "";
        UpdateTextBox(isLeft, statement.text, statement.choices, animateBox: name != lastActor);
        lastActor = name;
    }

    private void UpdateTextBox(bool isLeft, string? content, List<StatementChoiceData>? choiceList, bool animateBox)
    {
        var box = textBox.SceneObject;
        Tween.CancelAll(box);
        box.SetActive(true);
        box.Rect.Pivot = new Vector2(isLeft ? 0 : 1, 0.5f);
        box.Rect.Stretch(left: BoxMargin, right: BoxMargin);
        text.SetText("");
        text.SceneObject.SetActive(false);
        choices.CreateList<UIDialogueChoice>(choiceList?.Count ?? 0, (i, choice) =>
        {
            choice.Set(choiceList![i].text, () => OnChoiceSelected(i));
            choice.SceneObject.SetActive(false);
        });
        nextButton.SceneObject.SetActive(choiceList == null);
        Motion.Hide(tapToContinueText);
        if (!animateBox)
        {
            Reveal();
            return;
        }
        box.Transform.LocalScale = new Vector3(0, 1, 1);
        textBox.Alpha = 0;
        Tween.Alpha(textBox, 1, NameTime).Delay(BoxDelay);
        Tween.Scale(box, 1, BoxTime).Delay(BoxDelay).Ease(Easing.Functions.QuarticEaseOut).OnComplete(Reveal);

        void Reveal()
        {
            text.SceneObject.SetActive(true);
            text.Animate(content, ShowChoices);
        }
    }

    private void ShowChoices()
    {
        foreach (var (i, choice) in choices.GetElements().Index())
            choice.Need<UIDialogueChoice>().Reveal(i);
    }

    private void OnTextRevealed()
    {
        if (currentDialogue == null)
            return;
        if (currentDialogue.GetNextStatement().choices == null)
            Motion.FadeIn(tapToContinueText, HintTime);
        Tween.DelayedCall(skipButton.SceneObject, SkipDelay, () => skipButton.SceneObject.SetActive(true));
    }

    private void OnNextClicked()
    {
        // Its box is still on the way.
        if (!text.SceneObject.ActiveSelf || currentDialogue == null)
            return;
        if (text.IsAnimating)
        {
            text.CancelAnimation();
        }
        else
        {
            SendDialogEvent(null, isSkipped: false);
            currentDialogue.SetCurrentStatementResult(-1);
        }
        AnalyticsUtils.SendUIEvent("next", nameof(DialoguePopup));
    }

    private void OnChoiceSelected(int index)
    {
        if (currentDialogue == null)
            return;
        SendDialogEvent(index.ToString(CultureInfo.InvariantCulture), isSkipped: false);
        currentDialogue.SetCurrentStatementResult(index);
    }

    private void OnSkipClicked()
    {
        if (currentDialogue == null)
            return;
        SendDialogEvent(null, isSkipped: true);
        Finish();
        AnalyticsUtils.SendUIEvent("skip", nameof(DialoguePopup));
    }

    private void SendDialogEvent(string? answer, bool isSkipped) => AnalyticsUtils.SendDialogEvent(
        Properties!.dialogueId[(Properties.dialogueId.LastIndexOf('/') + 1)..], currentDialogue!.GetCurrentStatementId(),
        (float)(Time.Now - statementShowTime), answer, isSkipped);

    /// <summary>The talk is over before the popup has gone.</summary>
    private void Finish()
    {
        var callback = onFinished;
        onFinished = null;
        currentDialogue = null;
        callback?.Invoke();
        Close();
    }

    private void OnActiveActorChanged(object? sender, ActiveActorChanged change)
    {
        speaker = string.IsNullOrEmpty(change.name) ? null : (UIDialogueActor)sender!;
        if (speaker == null)
        {
            Motion.Hide(actorNameContainer);
            return;
        }
        actorNameText.Text = change.name;
        var plate = actorNameContainer.Rect;
        plate.SizeDelta = new Vector2(MathF.Max(NameWidth, actorNameText.PreferredSize.x + NameMargin), plate.SizeDelta.y);
        Motion.FadeIn(actorNameContainer, NameTime);
    }

    /// <summary>The name stays below the speaker, who may be making room for somebody.</summary>
    protected override void OnLateFrame()
    {
        if (speaker == null)
            return;
        var plate = actorNameContainer.Rect;
        var height = plate.AnchoredPosition.y;
        plate.Position = speaker.Transform.Position;
        plate.AnchoredPosition = new Vector2(plate.AnchoredPosition.x, height);
    }
}
