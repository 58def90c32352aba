namespace Quorvel.Pinegrove;

/// <summary>Gives the player a quest.</summary>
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
