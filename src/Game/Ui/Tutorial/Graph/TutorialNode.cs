using Newtonsoft.Json;

namespace Quorvel.Tutorial;

/// <summary>One node of a tutorial graph. Its public fields are read from the graph's file, each under its own name.</summary>
public abstract class TutorialNode
{
    /// <summary>The graph that runs the node.</summary>
    [JsonIgnore]
    public TutorialGraph graph = null!;

    public string Guid = System.Guid.NewGuid().ToString();

    public OrderedDictionary<string, TutorialPort> inports = [];

    public OrderedDictionary<string, TutorialPort> outports = [];

    /// <summary>Declares the ports and what they may be connected to. Only who writes or checks graphs needs it.</summary>
    public virtual void Initialize() { }

    public virtual void Enter() { }

    public virtual void Exit() { }

    public override string ToString() => $"[{GetType().Name} | Guid: {Guid} | Graph: {graph}]";

    public void RegisterGraph(TutorialGraph tutorialGraph) => graph = tutorialGraph;

    /// <summary>The nodes behind a port; none for a port that the node does not have.</summary>
    public IReadOnlyList<TutorialNode> Behind(string portName) => outports.TryGetValue(portName, out var port) ? port.GetNodes() : [];
}

/// <summary>A place where other nodes are connected.</summary>
/// <param name="types">The kinds that it accepts.</param>
public sealed class TutorialPort(params Type[] types)
{
    public readonly List<string> portsGuids = [];

    private readonly List<TutorialNode> ports = [];

    [JsonConstructor]
    private TutorialPort() : this([]) { }

    /// <summary>How many nodes it takes; -1 for any number.</summary>
    [JsonIgnore]
    public int Size => -1;

    [JsonIgnore]
    public IReadOnlyList<Type> Types => types;

    public void Add(TutorialNode node) => ports.Add(node);

    public void Remove(TutorialNode node) => ports.Remove(node);

    public void Clear()
    {
        ports.Clear();
        portsGuids.Clear();
    }

    public IReadOnlyList<TutorialNode> GetNodes() => ports;
}

/// <summary>Where a kind of node stands in the menu of whoever writes graphs.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TutorialTitleAttribute(params string[] segments) : Attribute
{
    public IReadOnlyList<string> Segments => segments;
}
