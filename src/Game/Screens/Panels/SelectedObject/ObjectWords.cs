namespace Quorvel.Pinegrove;

/// <summary>The selected object's name and its description, which is written as large as its card and the buttons there allow.</summary>
internal sealed class ObjectWords
{
    private const int DescriptionSize = 34;

    /// <summary>For a description that two buttons leave less room, and for one on a card that is not as wide as usual.</summary>
    private const int BesideButtonsSize = 29, SmallDescriptionSize = 25;

    /// <summary>For the invitation to tap, which has the card to itself.</summary>
    private const int InvitationSize = 42;

    private const float SmallDescriptionHeight = 90;

    public readonly Label Title, Description;

    private readonly LayoutElement room;

    public ObjectWords(SceneObject row)
    {
        var words = Kit.Box(row, "Words", new Vector2(120, 156));
        words.Add<StackLayout>(static stack =>
        {
            stack.Vertical = true;
            stack.StretchAcross = true;
            // Two lines of a description stand clear of the card's lower edge.
            stack.Spacing = -4;
            stack.Padding = new Padding(Left: 0, Bottom: 14, Right: 0, Top: 0);
            stack.Align = TextAlign.Left;
        });
        words.Add<LayoutElement>(static element =>
        {
            element.Min = new(120, 156);
            element.Preferred = new(120, 156);
            element.Flexible = new(1, 0);
        });
        Title = Kit.Text(words, TextLook.Name, align: TextAlign.Left, name: "Title");
        Title.Wrap = false;
        Description = Kit.Text(words, TextLook.Body with { Size = DescriptionSize }, align: TextAlign.Left, name: "Description");
        Description.Balances = true;
        room = Description.SceneObject.Add<LayoutElement>();
    }

    public void Fit(bool isNarrow, bool isInvitation, bool isBesideTwo)
    {
        // A usual card has room for two lines. On a narrow one they may be three, and shrink, always into the same room:
        // measured by its own height, a text would stay as small as the one before it.
        Description.AutoSize = isNarrow;
        var height = isNarrow ? SmallDescriptionHeight : -1;
        room.Min = room.Preferred = new(-1, height);
        Description.FontSize = isInvitation ? InvitationSize
            : !isBesideTwo ? DescriptionSize
            : isNarrow ? SmallDescriptionSize
            : BesideButtonsSize;
    }
}
