namespace Quorvel.Pinegrove;

/// <summary>When a stage has no conversation left, the villagers of the camp make small talk, and the story of a live event has ended.</summary>
public sealed class FillerTasksSystem(Contexts contexts, UIManager screens) : ReactiveSystem<QuestEntity>(contexts.quest, QuestMatcher.Conversation.Removed())
{
    /// <summary>Setting: the player knows that the story has ended.</summary>
    internal const string ContentEnded = "content_ended";

    private readonly PlayerContext playerContext = contexts.player;
    private readonly GameContext gameContext = contexts.game;
    private readonly GameEventNews eventNews = new(contexts, screens);
    private readonly IGroup<QuestEntity> conversations =
        contexts.quest.GetGroup(QuestMatcher.AnyOf(QuestMatcher.Conversation, QuestMatcher.StartConversation));

    /// <summary>Asks for one of the small talks that never end.</summary>
    internal static void CreateFiller()
    {
        if (RandomUtils.RandomElement(GeneralVariablesConfig.Instance.loopedFillerConversationList) is { Length: > 0 } id)
            CreateConversationSystem.CreateConversation(id);
    }

    protected override bool Filter(QuestEntity entity) =>
        gameContext is { hasGameState: true, gameState.currentState: GameState.Stage, hasChangeGameState: false };

    protected override void Execute(List<QuestEntity> entities)
    {
        if (conversations.Count > 0)
            return;
        if (gameContext.IsInCamp)
        {
            TellOfTheEnd();
            CreateFiller();
        }
        else if (playerContext.activeGameEventEntity is { } gameEvent)
        {
            eventNews.EndStory(gameEvent);
        }
    }

    private static void TellOfTheEnd()
    {
        if (AppServices.DB.GetBool(ContentEnded, false))
            return;
        AppServices.DB.SetBool(ContentEnded, true, flush: true);
        GenericPopup.ShowGenericPopup(
            "Coming soon!",
            "You've reached the end of Hollowmarch's content!\nMore content will be arriving in later updates - stay tuned!",
            "Okay");
    }
}
