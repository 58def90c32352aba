using Hollowmarch.Ecs;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>Goes through the story of the camp as fast as it can be told: whatever is wanted falls from the sky. It needs no memory, so that it can go on from any save.</summary>
internal sealed class StoryReader(GameDriver game)
{
    private const string LastTalk = "talk_lodge_5";

    /// <summary>Called before each frame. True when the reader should look around again, because nothing is as it was.</summary>
    public Func<bool> Disturb { get; init; } = static () => false;

    public static List<string> Heard => GameDriver.Contexts.player.completedConversations.ids;

    public static bool IsOver => Heard.Contains(LastTalk);

    public static bool IsAnybodyReady => Quests.GetGroup(QuestMatcher.ConversationUnlocked).Count > 0;

    private static QuestContext Quests => GameDriver.Contexts.quest;

    /// <summary>Hears a talk or hands in a task. False when there is neither.</summary>
    public bool Next()
    {
        MakeRoom();
        if (Find(QuestMatcher.AllOf(QuestMatcher.Conversation, QuestMatcher.ConversationUnlocked)) is { } talk)
        {
            talk.isStartConversation = true;
            Wait(2);
            StartConversationSystem.OnDialogueFinished(talk);
            UIManager.Instance!.HideAllPopups();
        }
        else if (Find(QuestMatcher.AllOf(QuestMatcher.ObjectConsumeQuestTracking, QuestMatcher.CampQuest)) is { } task)
        {
            if (!task.quest.data.isComplete)
            {
                foreach (var (id, count) in task.objectConsumeQuest.objects)
                    StoryFixture.Put(id, count);
            }
            else if (task is { hasCollectQuestWithAnimation: false, hasActiveCollectQuestAnimations: false })
            {
                task.AddCollectQuestWithAnimation(default);
            }
        }
        else if (Quests.GetGroup(QuestMatcher.AnyOf(QuestMatcher.CreateQuestCmd, QuestMatcher.CreateConversation, QuestMatcher.Conversation)).Count == 0)
        {
            return false;
        }
        Wait(3);
        return true;
    }

    /// <summary>The villagers' gifts need all the room that there is.</summary>
    private static void MakeRoom()
    {
        foreach (var tile in Keeper.PricedFog.GetEntities())
        {
            tile.RemoveFogClearRequirement();
            tile.isTapped = true;
        }
    }

    private static QuestEntity? Find(Matcher<QuestEntity> kind) => Quests.GetGroup(kind).GetEntities().FirstOrDefault();

    private void Wait(int frames)
    {
        for (; frames > 0 && !Disturb(); frames--)
            game.Step(0.1f);
    }
}
