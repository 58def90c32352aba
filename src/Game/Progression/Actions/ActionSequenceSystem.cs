using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Runs the next step of a sequence. The object that started it remembers how far it has come.</summary>
public sealed class ActionSequenceSystem(Contexts contexts) : ActionSystem(contexts)
{
    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.ActionSequence;

    protected override bool OnExecute(ActionEntity entity)
    {
        var sequence = entity.actionSequence;
        var info = entity.actionInfo.info;
        if (info.activator is not { } activator)
        {
            ErrorReporting.RecordException("Activator is null", "");
            return false;
        }

        var total = sequence.actions.Values.Sum();
        if (!activator.hasActionSequenceCounter)
            activator.AddActionSequenceCounter(0, total);
        var (current, max) = (activator.actionSequenceCounter.currentAction, activator.actionSequenceCounter.max);
        info.seed += current;
        if (GetStep(sequence.actions, current) is not { } step || !actionContext.ExecuteAction(step, info))
            return false;

        activator.ReplaceActionSequenceCounter(current + 1, max);
        if (current + 1 == total && sequence.destroyActivatorAfterLastAction)
            DestroyActivator(entity);
        return true;
    }

    /// <summary>Each action counts for as many steps as its number says. Null after the last.</summary>
    private static string? GetStep(OrderedDictionary<string, int> actions, int index)
    {
        foreach (var (id, count) in actions)
        {
            if (index < count)
                return id;
            index -= count;
        }
        return null;
    }
}
