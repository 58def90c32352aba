namespace Quorvel.Pinegrove;

/// <summary>Runs a list of actions. One whose condition does not hold keeps none of the others back.</summary>
public sealed class ExecuteActionsActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.ExecuteActions;

    protected override bool OnExecute(ActionEntity entity)
    {
        var info = entity.actionInfo.info;
        foreach (var id in entity.executeActions.actions)
            actionContext.ExecuteAction(id, info);
        return true;
    }
}
