namespace Quorvel.Pinegrove;

/// <summary>A villager who has something to say, in the column of tasks.</summary>
public sealed class UIConversationEntry : UIVillagerEntry
{
    private const float PortraitSize = 156;

    public Image actorImage = null!;
    public Button completeButton = null!;

    public QuestEntity? Entity { get; private set; }

    /// <summary>With the bubble that hops beside the face.</summary>
    public override float Width => 190;

    public override void Build()
    {
        container = Kit.Box(SceneObject, "Container");
        container.Rect.Stretch();
        var person = Kit.Box(container, "Person", new Vector2(PortraitSize, PortraitSize));
        person.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(74, 0));
        Kit.TakeTouches(person.Add<Image>(static image => image.Color = Color.Clear)); // what is drawn lets touches through
        var glow = Kit.Icon(person, "glow-soft", 250);
        glow.Color = Palette.Glow;
        (_, actorImage) = Kit.Portrait(person, PortraitSize);
        var bubble = Kit.Icon(person, "icon-talk", 92);
        bubble.SceneObject.Name = "Bubble";
        Kit.TakeTouches(bubble); // half of it stands beside the face
        bubble.Rect.AnchoredPosition = new Vector2(74, 46);
        bubble.SceneObject.Add<AnimationPlayer>(static player =>
        {
            player.Add(new AnimationClip("Hop", 3, loops: true).MoveY("", (0, 46), (0.12f, 56), (0.24f, 46), (0.34f, 51), (0.44f, 46), (3, 46)));
            player.StartsWith = "Hop";
        });
        completeButton = Kit.Pressable(person);
        anim = Animate(SceneObject);
    }

    public void Set(QuestEntity conversationEntity, bool animate)
    {
        Entity = conversationEntity;
        actorId = ConfigManager.GetConfigEntity(conversationEntity.id.value)!.conversationConfig.actorId;
        actorImage.Sprite = ActorData.GetActorData(actorId).sprite;
        Appear(animate);
    }

    /// <param name="onComplete">Called when it is gone.</param>
    public void Hide(Action onComplete)
    {
        Entity = null;
        Leave(onComplete);
    }

    protected override void OnAwake() => completeButton.Clicked += OnClicked;

    private void OnClicked()
    {
        if (Entity is { IsEnabled: true })
            Entity.isStartConversation = true;
        AnalyticsUtils.SendUIEvent("start_conversation", nameof(UIConversationEntry));
    }
}
