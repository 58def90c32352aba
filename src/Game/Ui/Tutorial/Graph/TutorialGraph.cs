using Quorvel.Pinegrove;

namespace Quorvel.Tutorial;

/// <summary>
/// A group of the tutorial while it runs. Some of its nodes are active and wait; the first to finish stops the others and
/// hands on to what stands behind it.
/// </summary>
public sealed class TutorialGraph
{
    private readonly List<TutorialNode> activeNodes = [];
    private readonly Dictionary<string, StepTutorialNode> stepNodes = [];

    /// <summary>Where a branch that leads nowhere returns to: the step shown last, or the entry.</summary>
    private TutorialNode lastNode;

    public TutorialGraph(EntryTutorialNode entryNode, TutorialService service)
    {
        EntryNode = entryNode;
        Service = service;
        lastNode = entryNode;
        foreach (var node in GetChildNodes(entryNode))
        {
            if (node is StepTutorialNode step)
                stepNodes[step.id] = step;
            node.RegisterGraph(this);
        }
    }

    public EntryTutorialNode EntryNode { get; }

    public TutorialService Service { get; }

    public bool HasStep(string stepId) => stepNodes.ContainsKey(stepId);

    /// <summary>Runs the graph from its entry.</summary>
    public void Begin()
    {
        EntryNode.Enter();
        lastNode = EntryNode;
        activeNodes.Add(EntryNode);
    }

    /// <summary>The sender has finished, and what stands behind that port of it follows.</summary>
    public void Success(TutorialNode sender, string portName)
    {
        Finish(sender);
        foreach (var node in sender.Behind(portName))
        {
            if (node is StepTutorialNode or ExitTutorialNode && lastNode is StepTutorialNode done)
                Service.SetStepCompleted(done.id);
            if (node is StepTutorialNode)
                lastNode = node;
            Activate(node);
        }
    }

    /// <summary>The sender's branch leads nowhere, so the graph waits again for what follows the last step.</summary>
    public void Fail(TutorialNode sender)
    {
        Finish(sender);
        foreach (var node in lastNode.outports.Values.SelectMany(static port => port.GetNodes()))
            Activate(node);
    }

    /// <summary>Waits only for what the group would teach: whoever does it on their own is never told.</summary>
    public void HearWhatIsDone()
    {
        Clear();
        foreach (var trigger in EntryNode.Behind("Out").Where(static trigger => trigger.Behind("Out").Any(static next => next is ExitTutorialNode)))
            Activate(trigger);
    }

    /// <summary>Stops everything that waits.</summary>
    public void Clear()
    {
        for (var i = activeNodes.Count - 1; i >= 0; i--)
        {
            activeNodes[i].Exit();
            activeNodes.RemoveAt(i);
        }
    }

    /// <summary>Goes on with a step of an earlier run.</summary>
    public void Resume(string stepId)
    {
        Clear();
        if (!stepNodes.TryGetValue(stepId, out var step))
            return;
        step.Enter();
        lastNode = step;
        activeNodes.Add(step);
    }

    /// <summary>Goes on with any node of an earlier run.</summary>
    public void ResumeNode(string nodeGuid)
    {
        if (GetChildNodes(EntryNode).Find(child => child.Guid == nodeGuid) is not { } node)
            return;
        Clear();
        Activate(node);
    }

    /// <summary>The node and all that it leads to, the nearest first.</summary>
    public static List<TutorialNode> GetChildNodes(TutorialNode start)
    {
        var found = new List<TutorialNode> { start };
        for (var i = 0; i < found.Count; i++)
        {
            foreach (var node in found[i].outports.Values.SelectMany(static port => port.GetNodes()))
            {
                if (!found.Contains(node))
                    found.Add(node);
            }
        }
        return found;
    }

    public override string ToString() => $"[Tutorial Graph | Entry Node: {EntryNode}]";

    private void Finish(TutorialNode sender)
    {
        sender.Exit();
        activeNodes.Remove(sender);
        Clear();
    }

    /// <summary>A node that finishes at once has handed on before it is listed; the next to finish takes it off the list.</summary>
    private void Activate(TutorialNode node)
    {
        node.Enter();
        activeNodes.Add(node);
    }
}
