using Quorvel.Framework;
using Quorvel.Tutorial;

namespace Quorvel.Pinegrove;

/// <summary>
/// Leads the player through the first steps. All graphs wait for their moment; the first to show a step leads and silences
/// the others until it ends. What no graph knows counts as completed.
/// </summary>
public sealed class TutorialService(ITutorialPersistency persistency) : AbstractService, ITutorialProgress
{
    /// <summary>Setting: 1 while the tutorial is switched off.</summary>
    public const string DisabledKey = "tutorial_disabled";

    private readonly OrderedDictionary<string, TutorialGraph> graphs = [];
    private TutorialGraph? activeGraph;
    private TutorialPanel? tutorialPanel;
    private bool isTutorialDisabled;

    public TutorialData TutorialData { get; private set; } = new();

    /// <summary>The step shown last, also when it has gone.</summary>
    public StepTutorialNode? CurrentStepNode { get; private set; }

    public EntryTutorialNode? CurrentGroupNode { get; private set; }

    /// <summary>Without the tutorial everything in it counts as completed. The player's progress stays.</summary>
    public bool IsTutorialDisabled
    {
        get => isTutorialDisabled;
        set
        {
            if (isTutorialDisabled == value)
                return;
            if (value)
            {
                SetCurrentStep(null, null, null);
                foreach (var graph in graphs.Values)
                    graph.Clear();
                isTutorialDisabled = true;
                Preferences.SetInt(DisabledKey, 1);
            }
            else
            {
                isTutorialDisabled = false;
                BeginAll();
                Preferences.Delete(DisabledKey);
            }
            if (CurrentStepNode != null)
                Announce(null, null);
        }
    }

    /// <summary>Loads the progress and the parts of the tutorial.</summary>
    public void Initialize()
    {
        isTutorialDisabled = Preferences.GetInt(DisabledKey) == 1;
        LoadData();
        if (Scene.Current.FindByTag("TutorialCanvas") is not { } canvas)
        {
            ErrorReporting.RecordException("TutorialCanvas error", "There should be a container with the tag: TutorialCanvas");
            return;
        }
        tutorialPanel = canvas.Get<TutorialPanel>() ?? canvas.Add<TutorialPanel>();
        foreach (var entry in TutorialGraphs.Load().Where(static entry => entry.isEnabled))
        {
            try
            {
                LoadGraph(Resources.LoadText(entry.asset) ?? throw new InvalidDataException("there is no such file"));
            }
            catch (Exception exception)
            {
                // The game can be played without a part of its tutorial.
                ErrorReporting.RecordException(new InvalidDataException($"{entry.asset} is left out of the tutorial: {exception.Message}", exception));
            }
        }
    }

    /// <summary>Adds the groups of one file, and starts them.</summary>
    public void LoadGraph(string graphData)
    {
        foreach (var entry in TutorialNodeKinds.ReadNodes(graphData).Values.OfType<EntryTutorialNode>())
        {
            var graph = graphs[entry.id] = new TutorialGraph(entry, this);
            if (!isTutorialDisabled)
                graph.Begin();
        }
    }

    /// <summary>Shows a step of the graph, or none, and tells everybody.</summary>
    /// <param name="node">A node that takes the step away and waits.</param>
    public void SetCurrentStep(TutorialGraph? graph, StepTutorialNode? step, TutorialNode? node)
    {
        if (graph != null && step != null)
        {
            (CurrentStepNode, CurrentGroupNode) = (step, graph.EntryNode);
            if (step.isCheckpoint)
                SetCheckpoint(graph.EntryNode.id, step.id);
            if (activeGraph == null)
                Lead(graph);
        }
        if (graph != null && node != null)
        {
            if (node is WaitForPopupQueueEndTutorialNode)
                Lead(graph);
            if (step == null)
            {
                TutorialData.checkpoint.nodeGuid = node.Guid;
                SetCheckpoint(graph.EntryNode.id, null);
            }
        }
        if (graph == null)
        {
            BeginAll();
            activeGraph = null;
        }
        Announce(step?.id, graph?.EntryNode.id);
        tutorialPanel?.ShowStep(step);
    }

    /// <summary>For all groups that do not lead.</summary>
    public void HearWhatIsDone()
    {
        foreach (var graph in graphs.Values)
        {
            if (graph != activeGraph)
                graph.HearWhatIsDone();
        }
    }

    public void RemoveGraph(string groupId)
    {
        if (graphs.TryGetValue(groupId, out var graph))
            RemoveGraph(graph);
    }

    /// <summary>Ends the graph. One that is to run in every game stays loaded.</summary>
    public void RemoveGraph(TutorialGraph graph)
    {
        graph.Clear();
        var groupId = graph.EntryNode.id;
        if (!graph.EntryNode.forcedTrigger)
            graphs.Remove(groupId);
        if (graph != activeGraph)
            return;
        SetCurrentStep(null, null, null);
        if (!string.IsNullOrEmpty(groupId) && TutorialData.checkpoint.groupId == groupId)
            SetCheckpoint(null, null);
    }

    public bool IsGroupCompleted(string groupId) =>
        isTutorialDisabled || TutorialData.completedGroup.Contains(groupId) || !graphs.ContainsKey(groupId);

    public bool IsStepCompleted(string stepId) =>
        isTutorialDisabled || TutorialData.completedSteps.Contains(stepId) || !graphs.Values.Any(graph => graph.HasStep(stepId));

    public void SetStepCompleted(string stepId) => Complete(TutorialData.completedSteps, stepId);

    public void SetGroupCompleted(string groupId) => Complete(TutorialData.completedGroup, groupId);

    /// <summary>Goes on where the last run ended, if that was a checkpoint.</summary>
    public void ResumeLastCheckpoint()
    {
        if (isTutorialDisabled)
            return;
        activeGraph?.Clear();
        activeGraph = null;
        var checkpoint = TutorialData.checkpoint;
        if (string.IsNullOrEmpty(checkpoint.groupId) || !graphs.TryGetValue(checkpoint.groupId, out var graph))
            return;
        if (!string.IsNullOrEmpty(checkpoint.stepId))
            graph.Resume(checkpoint.stepId);
        else if (!string.IsNullOrEmpty(checkpoint.nodeGuid))
            graph.ResumeNode(checkpoint.nodeGuid);
    }

    public void SetCheckpoint(string? groupId, string? stepId)
    {
        TutorialData.checkpoint.groupId = groupId;
        TutorialData.checkpoint.stepId = stepId;
        SaveData();
    }

    public void SaveData() => persistency.Save(TutorialData);

    public void LoadData() => TutorialData = persistency.Load();

    /// <summary>Popups that waited for the step may open inside this.</summary>
    private static void Announce(string? stepId, string? groupId) => EventDispatcher.DispatchEvent(
        Constants.Game.TUTORIAL_STEP_CHANGED, new Dictionary<string, object?> { ["newStepId"] = stepId, ["newGroupId"] = groupId });

    private void Complete(List<string> completed, string id)
    {
        if (completed.Contains(id))
            return;
        completed.Add(id);
        SaveData();
    }

    private void Lead(TutorialGraph leader)
    {
        foreach (var graph in graphs.Values)
        {
            if (graph != leader)
                graph.Clear();
        }
        activeGraph = leader;
    }

    /// <summary>A completed graph leaves when it begins, hence the copy.</summary>
    private void BeginAll()
    {
        foreach (var graph in graphs.Values.ToArray())
            graph.Begin();
    }
}
