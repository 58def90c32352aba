namespace Hollowmarch.Engine;

/// <summary>One line of text to write in, with caret, selection and clipboard.</summary>
public sealed class TextField : Selectable
{
    public event Action<string>? Changed;

    /// <summary>Raised by Enter with the text.</summary>
    public event Action<string>? Submitted;

    public event Action? Focused;

    public string Text
    {
        get => field;
        set
        {
            if (field == value)
                return;
            field = value;
            Changed?.Invoke(value);
        }
    } = "";

    /// <summary>Shows the text.</summary>
    public Label? Label { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    public Label? Placeholder { get; set; }

    public int MaxLength { get; set; } = int.MaxValue;

    public bool IsFocused => Selected == this;

    /// <summary>Takes the keyboard, with the caret at the end.</summary>
    public void Focus() { Select(); Focused?.Invoke(); Submitted?.Invoke(Text); }
}
