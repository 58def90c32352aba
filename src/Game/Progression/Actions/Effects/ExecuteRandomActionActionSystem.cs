namespace Quorvel.Pinegrove;

/// <summary>Runs one of several actions, drawn by weight.</summary>
public sealed class ExecuteRandomActionActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.ExecuteRandomAction;

    protected override bool OnExecute(ActionEntity entity)
    {
        var info = entity.actionInfo.info;
        actionContext.ExecuteAction(ActionExtensions.Draw(entity.executeRandomAction, info.seed), info);
        return true;
    }
}
