namespace Quorvel.Pinegrove;

/// <summary>One villager's talk, and how many of the tasks before it are done.</summary>
public sealed class UIConversationListEntry : Behaviour
{
    private static readonly Vector2 Size = new(922, 222);

    private QuestEntity? conversationEntity;
    private TextButton talk;
    private SceneObject readyLine = null!;

    public Label title = null!;
    public Label description = null!;

    public Label progression = null!;
    public Slider progressBar = null!;
    public Image progressBarImage = null!;
    public Image actorImage = null!;

    public Button completeButton => talk.Button;

    public override void Build()
    {
        Frame.Card.ApplyTo(SceneObject.Add<Image>());
        Rect.SizeDelta = Size;
        readyLine = Kit.ReadyLine(SceneObject);
        var place = Kit.Box(SceneObject, "Person");
        place.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(114, 4));
        (_, actorImage) = Kit.Portrait(place, 184);
        title = Kit.Text(SceneObject, TextLook.Name, align: TextAlign.Left);
        title.Rect.Stretch(left: 222, bottom: 152, right: 250, top: 14);
        description = Kit.Text(SceneObject, new TextLook(31, Palette.Body), align: TextAlign.Left);
        description.Rect.Stretch(left: 222, bottom: 100, right: 250, top: 68);
        var bar = Kit.Bar(SceneObject, 440);
        bar.Slider.Rect.PlaceAt(Vector2.Zero, new Vector2(440, 58), new Vector2(222, 36));
        talk = Kit.Button(SceneObject, ButtonColor.Green, "Talk", new Vector2(200, 128));
        talk.Image.Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-130, 4));
        progressBar = bar.Slider;
        progression = bar.Label;
        progressBarImage = bar.Fill;
    }

    public void Set(QuestEntity conversationEntity)
    {
        this.conversationEntity = conversationEntity;
        var record = ConfigManager.GetConfigEntity(conversationEntity.id.value)!;
        var actor = ActorData.GetActorData(record.conversationConfig.actorId);
        var (done, all) = (conversationEntity.conversation.completedTasks.Count, conversationEntity.conversation.requiredTasks.Count);
        var isReady = conversationEntity.isConversationUnlocked;
        title.Text = actor.name;
        description.Text = record.hasInfo ? record.info.description : "";
        actorImage.Sprite = actor.sprite;
        progression.Text = isReady ? "Ready" : $"{done}/{all}";
        progressBar.Value = all == 0 ? 1 : (float)done / all;
        (isReady ? Frame.Fill : Frame.OrangeFill).ApplyTo(progressBarImage);
        talk.SetInteractable(isReady, ButtonColor.Green);
        talk.Image.SceneObject.Need<QuorvelButton>().whyNot = all - done == 1 ? "One more wish comes first." : $"{all - done} more wishes come first.";
        readyLine.SetActive(isReady);
    }

    protected override void OnAwake() => completeButton.Clicked += OnCompleteButtonClicked;

    private void OnCompleteButtonClicked()
    {
        if (conversationEntity is { IsEnabled: true, isConversationUnlocked: true })
            conversationEntity.isStartConversation = true;
    }
}
