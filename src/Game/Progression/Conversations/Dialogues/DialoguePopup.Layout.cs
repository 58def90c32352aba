namespace Quorvel.Pinegrove;

public sealed partial class DialoguePopup
{
    private const float WritingSpeed = 36;
    private const float LineMargin = 80;
    private const float LineBottom = 92;
    private const float LineTop = 34;
    private const float NameWidth = 250;
    private const float NameMargin = 130;

    private DialogueStage stage = null!;

    public override void Build()
    {
        darkenBackground = true;
        SceneObject.Add<FadeTransition>(static fade => (fade.InDuration, fade.OutDuration) = (0.2f, Motion.WayOut));
        var cover = Kit.Box(SceneObject, "Cover");
        cover.Rect.Stretch();
        cover.Add<Image>(static image => image.Color = Color.Clear);
        nextButton = cover.Add<Button>();

        stage = new DialogueStage(SceneObject);
        (leftSlots, rightSlots, textBoxPositions, container) = (stage.Left, stage.Right, stage.Positions, stage.TextBox);
        choices = stage.Answers.SceneObject.Add<ListController>(static list => list.elementTemplate = UIDialogueChoice.Build);
        BuildTextBox();
        BuildSkip();
    }

    private void BuildTextBox()
    {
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
        Motion.Breathe(hint);
    }

    private void BuildSkip()
    {
        var skip = Kit.Framed(SceneObject, Pinegrove.Frame.Pill with { Scale = 1.3f }, new Vector2(212, 84), "Skip");
        skip.Rect.CenterAt(Vector2.One, new Vector2(-150, -92));
        var label = Kit.Text(skip.SceneObject, TextLook.Number, "Skip");
        label.Rect.Stretch(left: 30, bottom: 8, right: 76);
        var arrow = Kit.Icon(skip.SceneObject, "icon-next", 50);
        arrow.Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-50, 3));
        skip.SceneObject.Add<ButtonRest>(static rest => rest.whenShown = ButtonRest.Answer);
        skipButton = Kit.Pressable(skip.SceneObject);
    }
}
