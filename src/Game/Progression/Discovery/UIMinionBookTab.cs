namespace Quorvel.Pinegrove;

/// <summary>Chooses a chain of a collection book, or all of them, and says how much of it is new. Nothing shows it yet.</summary>
public sealed class UIMinionBookTab : Behaviour
{
    /// <summary>The tab of everything.</summary>
    public const string All = "All";

    /// <summary>The object with this tag stands for its chain.</summary>
    private const string FaceTag = "Egg";

    public SceneObject selectedTabBg = null!;
    public SceneObject unselectedTabBg = null!;
    public ObjectPreview preview = null!;
    public Label text = null!;
    public Button button = null!;
    public NotificationBadgeElement badgeElement = null!;
    public Action<string>? onClicked;

    public string ID { get; private set; } = "";

    public static void Build(SceneObject element)
    {
        var size = element.Rect.SizeDelta = new Vector2(190, 130);
        element.Add<Image>(static area => area.Color = Color.Clear); // takes the fingers
        var button = Kit.Pressable(element);
        var resting = Kit.Framed(element, Frame.GreyButton, size, "Unselected");
        var chosen = Kit.Framed(element, Frame.OrangeButton, size, "Selected");
        resting.RaycastTarget = false;
        chosen.RaycastTarget = false;
        var preview = Kit.Preview(element, 100);
        preview.Rect.AnchoredPosition = new Vector2(0, 8);
        var text = Kit.Text(element, TextLook.Number);
        text.Rect.Stretch(left: 16, bottom: 20, right: 16, top: 8);
        Kit.NotificationBadge(element, "");
        element.Add<UIMinionBookTab>(tab =>
        {
            tab.selectedTabBg = chosen.SceneObject;
            tab.unselectedTabBg = resting.SceneObject;
            tab.preview = preview;
            tab.text = text;
            tab.button = button;
            tab.badgeElement = element.Need<NotificationBadgeElement>();
            button.Clicked += () => tab.onClicked?.Invoke(tab.ID);
            tab.SetSelected(false);
        });
    }

    public void Set(string id, Action<string>? onClicked)
    {
        (ID, this.onClicked) = (id, onClicked);
        badgeElement.SetId(id == All ? Constants.UI.BOOK_BADGE_ID : id);
        text.Text = id;
        var face = id == All ? null : Contexts.sharedInstance.config.GetEntitiesWithObjectChain(id)
            .FirstOrDefault(static record => record.HasTag(FaceTag));
        preview.SceneObject.SetActive(face != null);
        text.SceneObject.SetActive(face == null);
        if (face != null)
            preview.SetObjectId(face.id.value);
    }

    public void SetSelected(bool value)
    {
        selectedTabBg.SetActive(value);
        unselectedTabBg.SetActive(!value);
    }
}
