using System.Globalization;

namespace Hollowmarch.Engine;

/// <summary>One line of text to write in, with caret, selection and clipboard.</summary>
public sealed class TextField : Selectable, IPointerDown, IDrag
{
    private const int MaxLength = 1000; // 16-bit characters

    private int caret;
    private int anchor; // the other end of the selection; equal to the caret when nothing is selected
    private double touched;

    public event Action<string>? Changed;

    /// <summary>Raised by Enter with the text.</summary>
    public event Action<string>? Submitted;

    public string Text
    {
        get;
        set
        {
            value = Cleaned(value);
            if (field == value)
                return;
            field = value;
            caret = anchor = Math.Min(caret, value.Length);
            Show();
            Changed?.Invoke(value);
        }
    } = "";

    /// <summary>Shows the text. What does not fit moves out of sight, so it needs a mask above it.</summary>
    public Label? Label
    {
        get;
        set
        {
            field = value;
            if (value == null)
                return;
            value.ReadsTags = value.Wrap = false;
            value.Align = TextAlign.Left;
            SceneObject.InCanvas("Caret", value.SceneObject).Add<TextCaret>(mark => mark.Field = this).Rect.Stretch();
            Show();
        }
    }

    public bool IsFocused => Selected == this;

    /// <summary>Place of the caret between the characters; setting it ends the selection.</summary>
    public int Caret
    {
        get => caret;
        set => MoveTo(value, select: false);
    }

    internal (int Start, int End) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    /// <summary>The caret blinks, but not while one writes.</summary>
    internal bool ShowsCaret => IsFocused && (Time.UnscaledNow - touched) % 1 < 0.55;

    private protected override bool KeepsKeys => true;

    /// <summary>Takes the keyboard, with the caret at the end.</summary>
    public void Focus()
    {
        Select();
        Caret = Text.Length;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!IsInteractable)
            return;
        Select();
        MoveTo(CharacterAt(pointer), Input.KeyHeld(Key.Shift));
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsFocused)
            MoveTo(CharacterAt(pointer), select: true);
    }

    protected override void OnFrame()
    {
        foreach (var stroke in Input.Keystrokes)
        {
            if (!IsFocused)
                return;
            if (stroke.Press is { } press)
                Press(press, stroke.WithCommand, stroke.WithShift);
            else if (!stroke.WithCommand)
                Insert(stroke.Text);
        }
    }

    private protected override void OnSelected()
    {
        touched = Time.UnscaledNow;
        Input.ReadsText = true;
    }

    private protected override void OnDeselected()
    {
        anchor = caret;
        Input.ReadsText = false;
    }

    private void Press(KeyPress press, bool withCommand, bool select)
    {
        switch (press.Key)
        {
            case Key.Left:
                MoveTo(withCommand ? WordBefore(caret) : Before(caret), select);
                break;
            case Key.Right:
                MoveTo(withCommand ? WordAfter(caret) : After(caret), select);
                break;
            case Key.Home:
                MoveTo(0, select);
                break;
            case Key.End:
                MoveTo(Text.Length, select);
                break;
            case Key.Backspace:
                Erase(withCommand ? WordBefore(caret) : Before(caret));
                break;
            case Key.Delete:
                Erase(withCommand ? WordAfter(caret) : After(caret));
                break;
            case Key.Enter when !press.Repeated:
                Submitted?.Invoke(Text);
                break;
            case Key.Escape:
                Deselect();
                break;
            case Key.A or Key.C or Key.X or Key.V when withCommand:
                UseClipboard(press.Key);
                break;
        }
    }

    private void UseClipboard(Key key)
    {
        var (start, end) = Selection;
        if (key == Key.A)
        {
            anchor = 0;
            caret = Text.Length;
            Show();
        }
        else if (key == Key.V)
        {
            Insert(App.Clipboard ?? "");
        }
        else if (end > start)
        {
            App.Copy(Text[start..end]);
            if (key == Key.X)
                Insert("");
        }
    }

    /// <summary>Puts a text in place of the selection.</summary>
    private void Insert(string text)
    {
        var (start, end) = Selection;
        text = Cleaned(text);
        var room = Math.Max(0, MaxLength - (Text.Length - (end - start)));
        if (text.Length > room)
            text = text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : room)];
        var whole = string.Concat(Text.AsSpan(0, start), text, Text.AsSpan(end));
        // The caret moves first, so that those who hear of the change find it in its place.
        caret = anchor = start + text.Length;
        Text = whole;
        Touch();
    }

    private void Erase(int to)
    {
        if (caret == anchor)
            anchor = to;
        Insert("");
    }

    private void MoveTo(int character, bool select)
    {
        caret = Math.Clamp(character, 0, Text.Length);
        if (!select)
            anchor = caret;
        Touch();
    }

    private void Touch()
    {
        touched = Time.UnscaledNow;
        Show();
    }

    private int Before(int character)
    {
        var place = 0;
        while (place < character && After(place) < character)
            place = After(place);
        return place;
    }

    private int After(int character) =>
        character >= Text.Length ? Text.Length : character + StringInfo.GetNextTextElementLength(Text, character);

    private int WordBefore(int character)
    {
        while (character > 0 && Text[character - 1] == ' ')
            character--;
        return character == 0 ? 0 : Text.LastIndexOf(' ', character - 1) + 1;
    }

    private int WordAfter(int character)
    {
        while (character < Text.Length && Text[character] == ' ')
            character++;
        var next = Text.IndexOf(' ', character);
        return next < 0 ? Text.Length : next;
    }

    private int CharacterAt(PointerEvent pointer) =>
        Label == null ? Text.Length : Label.CharacterAt(Label.Rect.ScreenToLocal(pointer.Position));

    /// <summary>Shows the text, moved so far that the caret is in sight.</summary>
    private void Show()
    {
        if (Label == null)
            return;
        Label.Text = Text;
        if (Label.Rect.Parent is not RectTransform window)
            return;
        var place = Label.PlaceOf(caret).x - Label.Rect.Rect.X;
        var room = window.Rect.Width;
        var shift = -Label.Rect.AnchoredPosition.x;
        shift = Math.Clamp(shift, place - room + 4, MathF.Max(place - 4, place - room + 4));
        Label.Rect.AnchoredPosition = new Vector2(-MathF.Max(0, shift), Label.Rect.AnchoredPosition.y);
    }

    private static string Cleaned(string? text) =>
        text == null ? "" : string.Concat(text.Where(static character => !char.IsControl(character)));
}

/// <summary>Draws caret and selection of a text field over its label.</summary>
internal sealed class TextCaret : Graphic
{
    public TextCaret() => RaycastTarget = false;

    public TextField Field { get; set; } = null!;

    internal override void Draw(ScreenPainter painter)
    {
        var label = Field.Label!;
        var height = label.FontSize * 1.2f;
        var (start, end) = Field.Selection;
        if (end > start)
        {
            var (left, right) = (label.PlaceOf(start), label.PlaceOf(end));
            painter.FillRect(new Rect(left.x, left.y - height / 2, right.x - left.x, height), new Color(0.3f, 0.6f, 1, 0.35f), this);
        }
        if (Field.ShowsCaret)
        {
            var place = label.PlaceOf(Field.Caret);
            painter.FillRect(new Rect(place.x - 2, place.y - height / 2, 4, height), label.Color, this);
        }
    }
}
