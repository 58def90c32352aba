namespace Quorvel.Pinegrove;

public sealed partial class DialoguePopup
{
    private const float WritingSpeed = 36;
    private const float LineMargin = 80;
    private const float LineBottom = 92;
    private const float LineTop = 34;
    private const float NameWidth = 250;
    private const float NameMargin = 130;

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

    private SceneObject stage = null!;
    private float footHeight;
    private SceneObject actors = null!;
    private GridLayout answers = null!;

    /// <summary>A hedge before the villagers. Between two speakers the text box is away, and their pictures end at the waist.</summary>
    private Image front = null!;

    /// <summary>Of the villagers, when there are two of them and when there is one.</summary>
    private float pairSize;
    private float aloneSize;

    /// <summary>From the middle of the screen to somebody who is alone.</summary>
    private float aloneAside;

    public override void Build()
    {
        darkenBackground = true;
        SceneObject.Add<FadeTransition>(static fade => (fade.InDuration, fade.OutDuration) = (0.2f, Kit.WayOut));
        var cover = Kit.Box(SceneObject, "Cover");
        cover.Rect.Stretch();
        cover.Add<Image>(static image => image.Color = Color.Clear);
        nextButton = cover.Add<Button>();

        stage = Kit.Box(SceneObject, "Stage");
        SceneObject.Add<WideWindowScale>(scale => scale.Body = stage.Rect);
        actors = Kit.Box(stage, "Actors");
        leftSlots = BuildSlots(actors, "left", -1);
        rightSlots = BuildSlots(actors, "right", 1);
        front = Kit.Icon(stage, sprite: null, FrontWidth, "Front");
        textBoxPositions = [.. new[] { "center", "top", "bottom" }.Select(name => new TextBoxPosition(name, Kit.Box(stage, name).Transform))];
        BuildTextBox();
        BuildAnswers();
        BuildSkip();
        Arrange();
    }

    private static UIDialogueActorSlots BuildSlots(SceneObject actors, string side, int direction)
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

    private void BuildTextBox()
    {
        container = Kit.Box(stage, "TextBox").Rect;
        var box = Kit.Framed(container.SceneObject, Pinegrove.Frame.TextBox, default);
        box.RaycastTarget = false;
        textBox = box.SceneObject.Add<CanvasGroup>();
        var line = Kit.Text(box.SceneObject, new TextLook(51, Palette.Title));
        line.Rect.Stretch(LineMargin, LineBottom, LineMargin, LineTop);
        (line.AutoSize, line.Balances) = (false, true);
        text = line.SceneObject.Add<RevealText>(reveal => (reveal.textMesh, reveal.speed) = (line, WritingSpeed));

        var plate = Kit.Framed(container.SceneObject, Pinegrove.Frame.NamePlate, default, "Name");
        plate.RaycastTarget = false;
        plate.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -10));
        plate.Rect.SizeDelta = new Vector2(NameWidth, 96);
        actorNameContainer = plate.SceneObject.Add<CanvasGroup>();
        actorNameText = Kit.Text(plate.SceneObject, TextLook.Price);
        actorNameText.Rect.Stretch(bottom: 12);
        actorNameText.AutoSize = false;

        // In the box: whoever taps there line after line must not hit the answers, which come below.
        var hint = Kit.Box(container.SceneObject, "Hint", new Vector2(600, 70));
        hint.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 88));
        tapToContinueText = hint.Add<CanvasGroup>();
        Kit.Text(hint, new TextLook(36, Palette.Body), "Tap to continue");
        Kit.Breathe(hint);
    }

    private void BuildAnswers()
    {
        var list = Kit.Box(stage, "Answers");
        list.Rect.Pivot = new Vector2(0.5f, 1);
        answers = list.Add<GridLayout>(static grid => grid.Align = TextAlign.Upper);
        choices = list.Add<ListController>(static list => list.elementTemplate = UIDialogueChoice.Build);
    }

    private void BuildSkip()
    {
        var skip = Kit.Framed(SceneObject, Pinegrove.Frame.Pill with { Scale = 1.3f }, new Vector2(212, 84), "Skip");
        skip.Rect.CenterAt(Vector2.One, new Vector2(-150, -92));
        var label = Kit.Text(skip.SceneObject, TextLook.Number, "Skip");
        label.Rect.Stretch(left: 30, bottom: 8, right: 76);
        var arrow = Kit.Icon(skip.SceneObject, "icon-next", 50);
        arrow.Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-50, 3));
        skip.SceneObject.Add<CanvasGroup>();
        skipButton = Kit.Pressable(skip.SceneObject);
    }

    /// <summary>A window that is not much higher than wide has no room below the text box, but beside it.</summary>
    private void Arrange()
    {
        var isWide = Screen.Width >= WideFrom;
        var box = isWide ? new Vector2(1560, 346) : new Vector2(1125, 396);
        var boxHeight = isWide ? -349 : -572;
        // Everything is measured from the middle of the screen.
        stage.Rect.SizeDelta = isWide ? new Vector2(box.x, 1280) : Screen.Reference;
        var topHeight = (stage.Rect.SizeDelta.y - box.y) / 2 - 170; // above it is the way to skip the talk
        foreach (var place in textBoxPositions)
            place.position.LocalPosition = new Vector3(0, place.name == "top" ? topHeight : boxHeight);
        container.SizeDelta = box;
        PlaceTextBox();

        // Bram's hat just fits into a wide window, and two with all they hold in their hands into a narrow one.
        pairSize = isWide ? 0.87f : 0.8f;
        aloneSize = isWide ? 0.87f : 1;
        aloneAside = isWide ? 280 : 60;
        var aside = isWide ? 430 : 225;
        leftSlots.Rect.AnchoredPosition = new Vector2(-aside / pairSize, 0);
        rightSlots.Rect.AnchoredPosition = new Vector2(aside / pairSize, 0);
        actors.Rect.AnchoredPosition = new Vector2(0, footHeight);
        answers.Rect.AnchoredPosition = new Vector2(0, boxHeight - box.y / 2 - 30);
        answers.Rect.SizeDelta = new Vector2(box.x, 500);
        (answers.CellSize, answers.Columns) = isWide ? (WideAnswer, 2) : (NarrowAnswer, 1);
        answers.Spacing = isWide ? new Vector2(30, 16) : new Vector2(0, 16);
    }

    /// <summary>Where the line wants it; else it stays.</summary>
    private void PlaceTextBox()
    {
        if ((CurrentLine is { } line ? Array.Find(textBoxPositions, place => place.name == line.textBoxPosition) : textBoxPositions[0]).position is { } anchor)
            container.LocalPosition = anchor.LocalPosition;
        // Their pictures end at the waist, so a text box or the edge of the window has to cover that.
        footHeight = container.LocalPosition.y > 0 ? -stage.Rect.SizeDelta.y / 2 - Beyond : container.LocalPosition.y + container.SizeDelta.y / 2 - FootDepth;
        front.Rect.AnchoredPosition = new Vector2(0, footHeight - FrontDepth);
    }
}
