using Quorvel.Pinegrove;

namespace Quorvel.Tutorial;

/// <summary>Begins a group. One that has been completed leaves the tutorial here, unless it is to run in every game.</summary>
[TutorialTitle("Entry Node")]
public sealed class EntryTutorialNode : TutorialNode
{
    /// <summary>The group's name.</summary>
    public string id = "";
    public bool forcedTrigger;

    public override void Initialize() => outports["Out"] = new TutorialPort(typeof(TriggerTutorialNode));

    public override void Enter()
    {
        if (forcedTrigger || !graph.Service.IsGroupCompleted(id))
            graph.Success(this, "Out");
        else
            graph.Service.RemoveGraph(graph);
    }

    public override string ToString() => $"[EntryTutorialNode | Guid: {Guid} | Id: {id}]";
}

/// <summary>Completes the group.</summary>
[TutorialTitle("Exit Node")]
public sealed class ExitTutorialNode : TutorialNode
{
    public override void Initialize() => inports["In"] = new TutorialPort(typeof(ConditionTutorialNode), typeof(TriggerTutorialNode));

    public override void Enter()
    {
        graph.Service.SetGroupCompleted(graph.EntryNode.id);
        graph.Service.RemoveGraph(graph);
    }
}

/// <summary>Shows a step to the player, which stays while the triggers behind it wait.</summary>
[TutorialTitle("Step Node")]
public sealed class StepTutorialNode : TutorialNode
{
    /// <summary>Also the name of the step's template.</summary>
    public string id = "";

    /// <summary>The next run of the game goes on here.</summary>
    public bool isCheckpoint;

    /// <summary>Whether there is something to show now. A step that has searched in vain leaves this behind.</summary>
    internal Func<bool>? IsFound { get; set; }

    public Template? GetStepTemplate() => Templates.Load(TutorialPanel.StepsFolder + id);

    public override void Initialize()
    {
        inports["In"] = new TutorialPort(typeof(ConditionTutorialNode), typeof(TriggerTutorialNode));
        outports["Out"] = new TutorialPort(typeof(TriggerTutorialNode));
    }

    public override void Enter()
    {
        graph.Service.SetCurrentStep(graph, this, null);
        graph.Success(this, "Out");
    }

    public override string ToString() => $"[StepTutorialNode | Guid: {Guid} | Id: {id}]";
}

/// <summary>Waits until no popup is queued.</summary>
[TutorialTitle("Utilities", "Wait for Popup Queue End")]
public sealed class WaitForPopupQueueEndTutorialNode : TutorialNode
{
    /// <summary>Takes the present step away first. Queued popups wait for its end, so without this they might never come.</summary>
    public bool clearStep;

    private bool listening;

    public override void Initialize()
    {
        inports["In"] = new TutorialPort(typeof(ConditionTutorialNode), typeof(TriggerTutorialNode));
        outports["Out"] = new TutorialPort(typeof(ConditionTutorialNode), typeof(StepTutorialNode), typeof(ExitTutorialNode));
    }

    public override void Enter()
    {
        if (clearStep)
            graph.Service.SetCurrentStep(graph, null, this);
        if (UIManager.Instance!.PopupQueue.IsEmpty())
        {
            graph.Success(this, "Out");
            return;
        }
        listening = true;
        UIManager.Instance.OnPopupClosed += OnPopupClosed;
    }

    public override void Exit()
    {
        if (!listening)
            return;
        listening = false;
        UIManager.Instance!.OnPopupClosed -= OnPopupClosed;
    }

    /// <summary>Another that has waited as well may have gone on just before, and silenced this one.</summary>
    private void OnPopupClosed(string id)
    {
        if (listening && UIManager.Instance!.PopupQueue.IsEmpty())
            graph.Success(this, "Out");
    }
}

/// <summary>Holds its graph until something happens in the game.</summary>
public abstract class TriggerTutorialNode : TutorialNode
{
    private bool isListening;

    /// <summary>The tutorial event that it waits for.</summary>
    protected virtual string? Event => null;

    /// <summary>Whether this event is the one.</summary>
    public virtual bool Check(IReadOnlyDictionary<string, object?>? payload) => true;

    public override void Initialize()
    {
        inports["In"] = new TutorialPort(typeof(EntryTutorialNode), typeof(StepTutorialNode));
        outports["Out"] = new TutorialPort(
            typeof(ConditionTutorialNode), typeof(StepTutorialNode), typeof(ExitTutorialNode), typeof(WaitForPopupQueueEndTutorialNode));
    }

    public override void Enter()
    {
        TutorialEventDispatcher.AddEventListener(Event, Callback);
        isListening = true;
    }

    public override void Exit()
    {
        TutorialEventDispatcher.RemoveEventListener(Event, Callback);
        isListening = false;
    }

    public override string ToString() => $"[TriggerTutorialNode | {GetType().Name} | Guid: {Guid} | Graph: {graph}]";

    protected void Callback(string? eventType, IReadOnlyDictionary<string, object?>? payload)
    {
        if (isListening && Check(payload))
            graph.Success(this, "Out");
    }
}

/// <summary>Asks one question and leads on by the answer. An answer without a way on sends the graph back to wait.</summary>
public abstract class ConditionTutorialNode : TutorialNode
{
    public virtual bool CheckCondition() => true;

    public override void Initialize()
    {
        inports["In"] = new TutorialPort(typeof(ConditionTutorialNode), typeof(TriggerTutorialNode), typeof(WaitForPopupQueueEndTutorialNode));
        foreach (var answer in (ReadOnlySpan<string>)["True", "False"])
        {
            outports[answer] = new TutorialPort(
                typeof(ConditionTutorialNode), typeof(StepTutorialNode), typeof(ExitTutorialNode), typeof(WaitForPopupQueueEndTutorialNode));
        }
    }

    public override void Enter()
    {
        var port = CheckCondition() ? "True" : "False";
        if (Behind(port).Count == 0)
            graph.Fail(this);
        else
            graph.Success(this, port);
    }

    public override string ToString() => $"[ConditionTutorialNode | {GetType().Name} | Guid: {Guid} | Graph: {graph}]";
}
