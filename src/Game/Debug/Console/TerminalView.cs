using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The console as one sees it: its text, a line to write in, and what could be written there.</summary>
public sealed class TerminalView : Behaviour, ITerminalView
{
    private const float InputHeight = 104;
    private const float Gap = 24;

    private Terminal terminal = null!;
    private bool wasUpPressed;

    public TerminalOutput content = null!;
    public TextField inputField = null!;
    public TerminalAutoComplete autoComplete = null!;
    public Button closeButton = null!;
    public Button debugPanelButton = null!;

    public override void Build()
    {
        var sheet = SceneObject.Add<DebugSheet>(static sheet => sheet.title = "Terminal");
        DebugSheet.Line(sheet.Body);
        content = Kit.Box(sheet.Body, "Output").Add<TerminalOutput>();
        inputField = DebugSheet.Field(sheet.Body, default);
        inputField.Rect.AnchorMin = Vector2.Zero;
        inputField.Rect.AnchorMax = new Vector2(1, 0);
        inputField.Rect.Pivot = new Vector2(0.5f, 0);
        inputField.Rect.SizeDelta = new Vector2(0, InputHeight);
        autoComplete = TerminalAutoComplete.Build(sheet.Body, InputHeight + Gap);
        debugPanelButton = DebugSheet.Button(sheet.Head, "Debug options", new Vector2(339, 88)).Button;
        closeButton = sheet.CloseButton;
    }

    public void Initialize(Terminal terminal) => this.terminal = terminal;

    public void Show()
    {
        Terminal.Logger.onLogChanged += ShowText;
        SceneObject.SetActive(true);
        inputField.Focus();
        ShowText(Terminal.Logger.Content);
    }

    public void Hide()
    {
        Terminal.Logger.onLogChanged -= ShowText;
        SceneObject.SetActive(false);
    }

    protected override void OnAwake()
    {
        inputField.Submitted += Submit;
        inputField.Changed += Suggest;
        autoComplete.onElementSelected += Complete;
        closeButton.Clicked += Hide;
        debugPanelButton.Clicked += OpenDebugPanel;
    }

    protected override void OnFrame()
    {
        if (autoComplete.IsFocused())
        {
            if (Input.KeyPressed(Key.Escape) || Input.KeyPressed(Key.Backspace))
                FocusInput();
            return;
        }
        if (Input.KeyPressed(Key.Escape))
        {
            LeaveInput();
            return;
        }
        if (Input.KeyPressed(Key.Up))
        {
            wasUpPressed = true;
            if (inputField is { IsFocused: true, Text: "" } && terminal.GetCommandHistory() is { Count: > 0 } history)
                autoComplete.SetElements("", history, PlaceOf(0));
        }
        else if (wasUpPressed && !Input.KeyHeld(Key.Up))
            EnterList();
    }

    /// <summary>The text ends above whatever stands on the line to write in.</summary>
    protected override void OnLateFrame() =>
        content.Rect.OffsetMin = new Vector2(0, InputHeight + Gap + (autoComplete.IsActive ? autoComplete.Rect.Size.y + Gap : 0));

    protected override void OnDestroyed() => Terminal.Logger.onLogChanged -= ShowText;

    private void ShowText(string text) => content.Text = text;

    /// <summary>When the key is let go: while it is down it would move on through the rows at once.</summary>
    private void EnterList()
    {
        wasUpPressed = false;
        if (!inputField.IsFocused || !autoComplete.IsActive)
            return;
        inputField.Caret = inputField.Text.Length;
        autoComplete.FocusFirst();
    }

    /// <summary>First the suggestions go, then the console.</summary>
    private void LeaveInput()
    {
        if (autoComplete.IsActive)
        {
            autoComplete.Hide();
            FocusInput();
        }
        else
        {
            Hide();
        }
    }

    private void Submit(string text)
    {
        if (Input.KeyPressed(Key.Escape))
            return;
        terminal.Execute(text);
        inputField.Text = "";
        autoComplete.Hide();
    }

    private void Suggest(string text)
    {
        var words = text.Split(' ');
        var word = words[^1];
        var candidates = words.Length > 1 ? terminal.GetArgumentAutoComplete(words[0], words.Length - 2, word)
            : word != "" ? terminal.GetSimilarCommands(word)
            : null;
        if (candidates is { Count: > 0 })
            autoComplete.SetElements(word, candidates, PlaceOf(text.Length - word.Length));
        else
            autoComplete.Hide();
    }

    private void Complete(string candidate)
    {
        autoComplete.Hide();
        inputField.Text = inputField.Text[..(inputField.Text.LastIndexOf(' ') + 1)] + candidate + " ";
        FocusInput();
    }

    /// <summary>In the next frame: the field would take the key of this one, which was meant for somebody else.</summary>
    private void FocusInput() => MainThread.Post(() =>
    {
        if (this.Exists() && IsActive)
            inputField.Focus();
    });

    /// <summary>Where a character of the written line begins, counted from the middle of the console.</summary>
    private float PlaceOf(int character)
    {
        var label = inputField.Label!;
        return autoComplete.Rect.Parent!.SceneObject.Rect.ScreenToLocal(label.Rect.LocalToScreen(label.PlaceOf(character))).x;
    }

    private void OpenDebugPanel()
    {
        Hide();
        DebugOptionsPanel.Open();
    }
}
