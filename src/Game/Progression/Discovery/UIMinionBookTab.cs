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

    public override void Build()
    {
        var size = Rect.SizeDelta = new Vector2(190, 130);
        SceneObject.Add<Image>(static area => area.Color = Color.Clear); // takes the fingers
        button = Kit.Pressable(SceneObject);
        unselectedTabBg = Ground(Frame.GreyButton, "Unselected");
        selectedTabBg = Ground(Frame.OrangeButton, "Selected");
        preview = Kit.Preview(SceneObject, 100);
        preview.Rect.AnchoredPosition = new Vector2(0, 8);
        text = Kit.Text(SceneObject, TextLook.Number);
        text.Rect.Stretch(left: 16, bottom: 20, right: 16, top: 8);
        NotificationBadgeElement.Mark(SceneObject, "");
        badgeElement = SceneObject.Need<NotificationBadgeElement>();
        button.Clicked += () => onClicked?.Invoke(ID);
        SetSelected(false);

        SceneObject Ground(Frame frame, string name)
        {
            var ground = Kit.Framed(SceneObject, frame, size, name);
            ground.RaycastTarget = false;
            return ground.SceneObject;
        }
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
