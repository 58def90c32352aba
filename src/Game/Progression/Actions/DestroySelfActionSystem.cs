using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Takes the object that started the action off the board.</summary>
public sealed class DestroySelfActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.DestroySelf;

    protected override bool OnExecute(ActionEntity entity)
    {
        if (entity.actionInfo.info.activator is not { } activator)
        {
            ErrorReporting.RecordException("Activator is null", "");
            return false;
        }
        activator.RemoveFromGrid();
        activator.isDestroyed = true;
        return true;
    }
}
