namespace Quorvel.Pinegrove;

/// <summary>A short list of what could be written, in pages, its first row at the bottom beside the written word.</summary>
public sealed class TerminalAutoComplete : Behaviour
{
    private const int Rows = 5;
    private const float Width = 560;

    /// <summary>From the top row down.</summary>
    private TerminalAutoCompleteElement[] elements = [];
    private string current = "";
    private IReadOnlyList<string> currentList = [];
    private int currentCursor = -1;

    public event Action<string>? onElementSelected;

    public static TerminalAutoComplete Build(SceneObject parent, float bottom)
    {
        var list = Kit.Framed(parent, Frame.DarkSheet, new Vector2(Width, 0), "AutoComplete").SceneObject;
        list.Rect.AnchorMin = new Vector2(0.5f, 0);
        list.Rect.AnchorMax = new Vector2(0.5f, 0);
        list.Rect.Pivot = Vector2.Zero;
        list.Rect.AnchoredPosition = new Vector2(0, bottom);
        list.Add<StackLayout>(static stack =>
        {
            stack.Vertical = true;
            stack.StretchAcross = true;
            stack.Padding = new Padding(28, 34, 28, 28);
        });
        list.Add<FitContent>();
        var rows = Enumerable.Range(0, Rows).Select(_ => Kit.Box(list, "Row", new Vector2(0, 78)).Add<TerminalAutoCompleteElement>()).ToArray();
        list.SetActive(false);
        return list.Add<TerminalAutoComplete>(complete => complete.elements = rows);
    }

    /// <param name="current">Stands out in each candidate.</param>
    /// <param name="position">The list's left edge, counted from the middle of its parent.</param>
    public void SetElements(string current, IReadOnlyList<string> list, float position)
    {
        this.current = current;
        currentList = list;
        currentCursor = 0;
        ShowPage();
        var edge = Rect.Parent!.SceneObject.Rect.Size.x / 2;
        Rect.AnchoredPosition = new Vector2(Math.Clamp(position, -edge, edge - Width), Rect.AnchoredPosition.y);
        SceneObject.SetActive(true);
    }

    public void Hide() => SceneObject.SetActive(false);

    public bool IsFocused() => elements.Any(static element => element.IsFocused);

    public void FocusFirst() => elements[^1].Focus();

    public void FocusLast() => elements.First(static element => element.SceneObject.ActiveSelf).Focus();

    private void ShowPage()
    {
        var row = Rows;
        if (currentCursor > 0)
            elements[--row].Set("...", ShowPreviousPage);
        for (var candidate = currentCursor; row > 0; candidate++)
        {
            var element = elements[--row];
            element.SceneObject.SetActive(candidate < currentList.Count);
            if (candidate >= currentList.Count)
                continue;
            var (text, nextCursor) = (currentList[candidate], candidate);
            if (row == 0 && candidate < currentList.Count - 1)
                element.Set("...", () => ShowNextPage(nextCursor));
            else
                element.Set(current == "" ? text : text.Replace(current, $"<color=#ffe27a><b>{current}</b></color>"), () => onElementSelected?.Invoke(text));
        }
    }

    private void ShowNextPage(int nextCursor)
    {
        currentCursor = nextCursor;
        ShowPage();
        FocusFirst();
    }

    /// <summary>The first page has no way back and so room for one candidate more than the others.</summary>
    private void ShowPreviousPage()
    {
        currentCursor = currentCursor == Rows - 1 ? 0 : currentCursor - (Rows - 2);
        ShowPage();
        FocusLast();
    }
}

/// <summary>One row of the list.</summary>
public sealed class TerminalAutoCompleteElement : Behaviour
{
    private Button button = null!;
    private Label text = null!;
    private RoundedBox mark = null!;
    private Action? onClick;

    public bool IsFocused => Selectable.Selected == button;

    public override void Build()
    {
        mark = SceneObject.Add<RoundedBox>(static box =>
        {
            box.Color = Color.Clear;
            box.Radius = 16;
            box.RaycastTarget = true;
        });
        text = Kit.Text(SceneObject, DebugSheet.Text with { Size = 30 }, align: TextAlign.Left);
        text.Rect.Stretch(left: 22, right: 22);
        text.Bold = false;
        text.Font = Label.FixedWidth;
        text.Wrap = false;
        button = SceneObject.Add<Button>(static button => button.HasFocusFrame = false);
    }

    public void Set(string label, Action? action) => (text.Text, onClick) = (label, action);

    public void Focus() => button.Select();

    protected override void OnAwake() => button.Clicked += () => onClick?.Invoke();

    protected override void OnLateFrame() => mark.Color = IsFocused ? Color.FromHex("6b4534") : Color.Clear;
}
