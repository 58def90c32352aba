using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Shows the end of the console's text. Wheel, finger and page keys bring back earlier parts. However long the text grows,
/// only what is seen is laid out.
/// </summary>
public sealed class TerminalOutput : Behaviour, IDrag
{
    private const float LineHeight = 36;
    private const float WheelLines = 4;

    private readonly HashSet<string> greeting = [.. TerminalLogger.Greeting.Select(Tabless)];
    private string[] lines = [];
    private float linesBelow;
    private bool hasChanged;
    private Label label = null!;

    public string Text
    {
        set
        {
            lines = Tabless(value).TrimEnd('\n').Split('\n');
            linesBelow = 0;
            hasChanged = true;
        }
    }

    private int VisibleLines => (int)(Rect.Size.y / LineHeight);

    public override void Build()
    {
        Rect.Stretch(top: 12);
        SceneObject.Add<Image>(static image => image.Color = Color.Clear); // takes the fingers
        SceneObject.Add<Mask>();
        label = Kit.Text(SceneObject, DebugSheet.Text with { Size = 30 }, align: TextAlign.LowerLeft);
        label.Rect.Stretch(left: 12, bottom: 10, right: 12); // room for underscores
        label.AutoSize = false;
        label.Bold = false;
        label.Font = Label.FixedWidth;
    }

    public void OnDrag(PointerEvent pointer) => Scroll(-pointer.Delta.y / LineHeight);

    protected override void OnEnabled() => Rect.Resized += Change;

    protected override void OnDisabled() => Rect.Resized -= Change;

    protected override void OnFrame()
    {
        var pages = (Input.KeyPressed(Key.PageUp) ? 1 : 0) - (Input.KeyPressed(Key.PageDown) ? 1 : 0);
        if (pages != 0 || Input.Wheel != 0)
            Scroll(Input.Wheel * WheelLines + pages * (VisibleLines - 2));
    }

    protected override void OnLateFrame()
    {
        if (!hasChanged)
            return;
        hasChanged = false;
        var end = lines.Length - (int)linesBelow;
        label.Text = string.Join('\n', lines[Math.Max(0, end - VisibleLines - 1)..end].Select(Colored));
    }

    private string Colored(string line) =>
        line.StartsWith(']') ? $"<color=#ffe27a><noparse>{line}</noparse></color>"
        : greeting.Contains(line) ? $"<color=#b3977c>{line}</color>"
        : line.Replace("<color=red>", "<color=#ff8078>"); // pure red is hard to read on the dark sheet

    private void Scroll(float by)
    {
        linesBelow = Math.Clamp(linesBelow + by, 0, Math.Max(0, lines.Length - VisibleLines));
        Change();
    }

    private static string Tabless(string text) => text.Replace("\t", "  ");

    private void Change() => hasChanged = true;
}
