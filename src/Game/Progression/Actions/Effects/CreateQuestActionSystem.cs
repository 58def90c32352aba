namespace Quorvel.Pinegrove;

/// Gives the player a quest.
public sealed class CreateQuestActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    private readonly QuestContext questContext = contexts.quest;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.CreateQuest;

    protected override bool OnExecute(ActionEntity entity)
    {
        questContext.CreateEntity().AddCreateQuestCmd(entity.createQuest.questId);
        return true;
    }
}
