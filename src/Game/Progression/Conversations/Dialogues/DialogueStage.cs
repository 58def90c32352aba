namespace Quorvel.Pinegrove;

/// <summary>Where the villagers of a talk, its text box and the answers stand, as the window allows.</summary>
internal sealed class DialogueStage
{
    /// <summary>The villagers' feet are behind the text box, which covers where their pictures end.</summary>
    private const float FootDepth = 36;

    /// <summary>From where the villagers' pictures end to the middle of what stands before them.</summary>
    private const float FrontDepth = 120;
    private const float FrontWidth = 2400;

    /// <summary>What a wide window may show below the stage.</summary>
    private const float Beyond = 100;

    /// <summary>From here on the text box of a wide window fits.</summary>
    private const float WideFrom = 1600;

    private static readonly Vector2 NarrowAnswer = new(840, 136);
    private static readonly Vector2 WideAnswer = new(690, 136);

    public readonly UIDialogueActorSlots Left, Right;
    public readonly DialoguePopup.TextBoxPosition[] Positions;
    public readonly RectTransform TextBox;
    public readonly GridLayout Answers;

    /// <summary>A hedge before the villagers. Between two speakers the text box is away, and their pictures end at the waist.</summary>
    public readonly Image Front;

    private readonly SceneObject root;
    private readonly SceneObject actors;
    private float footHeight;

    /// <summary>Of the villagers, when there are two of them and when there is one.</summary>
    private float pairSize;
    private float aloneSize;

    /// <summary>From the middle of the screen to somebody who is alone.</summary>
    private float aloneAside;

    public DialogueStage(SceneObject popup)
    {
        root = Kit.Box(popup, "Stage");
        popup.Add<WideWindowScale>(scale => scale.Body = root.Rect);
        actors = Kit.Box(root, "Actors");
        Left = BuildSlots("left", -1);
        Right = BuildSlots("right", 1);
        Front = Kit.Icon(root, sprite: null, FrontWidth, "Front");
        Positions = [.. new[] { "center", "top", "bottom" }.Select(name => new DialoguePopup.TextBoxPosition(name, Kit.Box(root, name).Transform))];
        TextBox = Kit.Box(root, "TextBox").Rect;
        Answers = Kit.Box(root, "Answers").Add<GridLayout>(static grid => grid.Align = TextAlign.Upper);
        Answers.Rect.Pivot = new Vector2(0.5f, 1);
        Arrange(line: null);
    }

    /// <summary>A window that is not much higher than wide has no room below the text box, but beside it.</summary>
    public void Arrange(StatementData? line)
    {
        var isWide = Screen.Width >= WideFrom;
        var box = isWide ? new Vector2(1560, 346) : new Vector2(1125, 396);
        var boxHeight = isWide ? -349 : -572;
        // Everything is measured from the middle of the screen.
        root.Rect.SizeDelta = isWide ? new Vector2(box.x, 1280) : Screen.Reference;
        var topHeight = (root.Rect.SizeDelta.y - box.y) / 2 - 170; // above it is the way to skip the talk
        foreach (var place in Positions)
            place.position.LocalPosition = new Vector3(0, place.name == "top" ? topHeight : boxHeight);
        TextBox.SizeDelta = box;
        PlaceTextBox(line);

        // Bram's hat just fits into a wide window, and two with all they hold in their hands into a narrow one.
        pairSize = isWide ? 0.87f : 0.8f;
        aloneSize = isWide ? 0.87f : 1;
        aloneAside = isWide ? 280 : 60;
        var aside = isWide ? 430 : 225;
        Left.Rect.AnchoredPosition = new Vector2(-aside / pairSize, 0);
        Right.Rect.AnchoredPosition = new Vector2(aside / pairSize, 0);
        actors.Rect.AnchoredPosition = new Vector2(0, footHeight);
        Answers.Rect.AnchoredPosition = new Vector2(0, boxHeight - box.y / 2 - 30);
        Answers.Rect.SizeDelta = new Vector2(box.x, 500);
        (Answers.CellSize, Answers.Columns) = isWide ? (WideAnswer, 2) : (NarrowAnswer, 1);
        Answers.Spacing = isWide ? new Vector2(30, 16) : new Vector2(0, 16);
        if (line != null)
            MakeRoom(line.actors, 0);
    }

    /// <summary>Where the line wants it; else it stays.</summary>
    public void PlaceTextBox(StatementData? line)
    {
        if ((line != null ? Array.Find(Positions, place => place.name == line.textBoxPosition) : Positions[0]).position is { } anchor)
            TextBox.LocalPosition = anchor.LocalPosition;
        // Their pictures end at the waist, so a text box or the edge of the window has to cover that.
        footHeight = TextBox.LocalPosition.y > 0 ? -root.Rect.SizeDelta.y / 2 - Beyond : TextBox.LocalPosition.y + TextBox.SizeDelta.y / 2 - FootDepth;
        Front.Rect.AnchoredPosition = new Vector2(0, footHeight - FrontDepth);
    }

    /// <summary>Whoever is alone stands nearer to the middle, and larger where two have to share a narrow window.</summary>
    public void MakeRoom(IReadOnlyCollection<StatementActorData> present, float seconds)
    {
        var sides = present.Select(static actor => actor.position).Distinct().ToArray();
        var alone = sides is [var side] ? (side == "left" ? Left : Right).Rect.AnchoredPosition.x : 0;
        var size = alone != 0 ? aloneSize : pairSize;
        var inside = MathF.Sign(alone) * aloneAside - alone * size;
        Tween.CancelAll(actors);
        Tween.MoveAnchored(actors, new Vector2(inside, footHeight), seconds).Ease(Easing.Functions.QuarticEaseOut);
        Tween.Scale(actors, size, seconds).Ease(Easing.Functions.QuarticEaseOut);
    }

    private UIDialogueActorSlots BuildSlots(string side, int direction)
    {
        var group = Kit.Box(actors, side);
        // A second one on the same side stands behind the first, nearer to the edge.
        var places = new[] { 0f, 200f, 1300f }.Select(distance => (Transform)Place(distance)).ToArray();
        return group.Add<UIDialogueActorSlots>(slots =>
        {
            slots.position = side;
            slots.slots = places[..2];
            slots.newSlot = places[2];
            slots.template = UIDialogueActor.Build;
        });

        RectTransform Place(float distance)
        {
            var place = Kit.Box(group, "Slot").Rect;
            place.AnchoredPosition = new Vector2(direction * distance, 0);
            return place;
        }
    }
}
