namespace Quorvel.Pinegrove;

/// <summary>A message: what it says, and the buttons to answer it with.</summary>
public sealed class GenericPopupProperties : PopupProperties
{
    public string? title;
    public Sprite? sprite;
    public string? description;
    public List<ButtonData> buttons = [];

    /// <summary>Called once when the popup goes, whatever closed it.</summary>
    public Action? onClose;
    public bool showCloseButton;
}

public readonly record struct ButtonData(string text, ButtonColor buttonColor, Action? onClicked);

/// <summary>What the buttons of one colour look like.</summary>
public readonly record struct ButtonColorData(ButtonColor color, Sprite sprite);

/// <summary>The popup of all plain messages.</summary>
public sealed class GenericPopup : Popup<GenericPopupProperties>
{
    /// <summary>More buttons begin another row.</summary>
    private const int MostInRow = 3;
    private const float RowWidth = 740;

    public Label title = null!;
    public Image image = null!;
    public Label description = null!;
    public ListController buttonListController = null!;
    public GridLayout buttonRow = null!;

    /// <summary>Grows with the content of the layout.</summary>
    public RectTransform containerRectTransform = null!;
    public RectTransform layoutRectTransform = null!;
    public float minHeight;
    public List<ButtonColorData> buttonColors = [];

    /// <summary>A message with one button that closes it.</summary>
    public static void ShowGenericPopup(string title, string description, string buttonText) =>
        UIManager.Instance!.ShowPopup(UIIDs.Popups.GENERIC, new GenericPopupProperties
        {
            title = title,
            description = description,
            showCloseButton = true,
            buttons = [new ButtonData(buttonText, ButtonColor.Blue, static () => UIManager.Instance!.HidePopup(UIIDs.Popups.GENERIC))],
        });

    public override void Build()
    {
        var frame = Frame("", new Vector2(900, 600));
        title = frame.Title!;
        containerRectTransform = frame.Panel.Rect;
        minHeight = 206;
        buttonColors = [.. Enum.GetValues<ButtonColor>().Select(static color => new ButtonColorData(color, Kit.UiSprite(Kit.FrameOf(color).Picture)))];
        var layout = Kit.Box(frame.Content, "Layout");
        layoutRectTransform = layout.Rect;
        layout.Rect.AnchorMin = new Vector2(0, 1);
        layout.Rect.AnchorMax = layout.Rect.Pivot = Vector2.One;
        layout.Rect.SizeDelta = Vector2.Zero;
        layout.Add<StackLayout>(static stack =>
        {
            stack.Vertical = true;
            stack.Spacing = 36;
            stack.Padding = new Padding(20, 10, 20, 30);
        });
        layout.Add<FitContent>();
        image = Kit.Icon(layout, (Sprite?)null, 260);
        description = Kit.Text(layout, TextLook.Body with { Size = 38 }, name: "Description");
        description.AutoSize = false;
        var buttons = Kit.Box(layout, "Buttons");
        buttonRow = buttons.Add<GridLayout>(static row => (row.Spacing, row.Align) = (new Vector2(24, 24), TextAlign.Center));
        buttons.Add<FitContent>(static fit => fit.Horizontal = true);
        buttonListController = buttons.Add<ListController>(static list => list.elementTemplate = GenericButton.Build);
    }

    protected override void OnPropertiesSet()
    {
        var message = Properties ?? new GenericPopupProperties();
        title.Text = message.title ?? "";
        title.SceneObject.Parent!.SetActive(title.Text != "");
        description.Text = message.description ?? "";
        description.SceneObject.SetActive(description.Text != "");
        image.Sprite = message.sprite;
        image.SceneObject.SetActive(message.sprite != null);
        buttonListController.SceneObject.SetActive(message.buttons.Count > 0);
        var columns = buttonRow.Columns = Math.Clamp(message.buttons.Count, 1, MostInRow);
        buttonRow.CellSize = new Vector2(MathF.Min(340, (RowWidth + buttonRow.Spacing.x) / columns - buttonRow.Spacing.x), 130);
        buttonListController.CreateList<GenericButton>(message.buttons.Count, (i, button) =>
        {
            var (text, color, onClicked) = message.buttons[i];
            button.Set(text, onClicked, buttonColors.Find(look => look.color == color).sprite);
        });
        // Without any button there would be no way out.
        closeButton!.SceneObject.SetActive(message.showCloseButton || message.buttons.Count == 0);
        containerRectTransform.SizeDelta = new Vector2(containerRectTransform.SizeDelta.x, layoutRectTransform.Size.y + minHeight);
    }

    protected override void OnBeforeDisappear() => Properties?.onClose?.Invoke();
}
