using Newtonsoft.Json;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>Writes a tutorial graph as its file has it. Nodes are connected by names.</summary>
internal sealed class GraphWriter
{
    private readonly List<object> nodes = [];

    /// <param name="kind">Without "TutorialNode".</param>
    /// <param name="to">Where the node leads, with the port before a colon unless it is "Out".</param>
    public GraphWriter Node(string name, string kind, object? parameters = null, params string[] to)
    {
        var record = Newtonsoft.Json.Linq.JObject.FromObject(parameters ?? new { });
        record["Guid"] = name;
        record["outports"] = Newtonsoft.Json.Linq.JObject.FromObject(to.Select(static target => target.Split(':'))
            .GroupBy(static target => target.Length == 2 ? target[0] : "Out")
            .ToDictionary(static port => port.Key, static port => new { portsGuids = port.Select(static target => target[^1]) }));
        nodes.Add(new { type = $"Quorvel.Tutorial.{kind}TutorialNode", data = record.ToString(Formatting.None) });
        return this;
    }

    public GraphWriter Entry(string id, params string[] to) => Node(id, "Entry", new { id }, to);

    public GraphWriter Step(string id, params string[] to) => Node(id, "Step", new { id }, to);

    public GraphWriter Event(string name, string kind, params string[] to) => Node(name, $"On{kind}Trigger", null, to);

    public override string ToString() => JsonConvert.SerializeObject(nodes);

    /// <summary>Keeps the progress as text, as a saved game does.</summary>
    internal sealed class Memory : ITutorialPersistency
    {
        public string? Text { get; private set; }

        public int Writes { get; private set; }

        public void Save(TutorialData data)
        {
            Text = Quorvel.Framework.QVJson.Serialize(data);
            Writes++;
        }

        public TutorialData Load() => Text == null ? new TutorialData() : Quorvel.Framework.QVJson.Deserialize<TutorialData>(Text)!;
    }
}
