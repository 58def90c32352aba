using Newtonsoft.Json;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The list of the files that make up the tutorial, in the order in which they are loaded.</summary>
public sealed class TutorialGraphs
{
    [JsonProperty(Required = Required.Always)]
    public List<Data> graphs = null!;

    /// <summary>Nothing, and a report, when the list cannot be read.</summary>
    public static List<Data> Load()
    {
        const string File = "Tutorial/Graphs";
        try
        {
            return QVJson.Deserialize<TutorialGraphs>(Resources.LoadText(File) ?? "")?.graphs ?? [];
        }
        catch (JsonException exception)
        {
            ErrorReporting.RecordException(new InvalidDataException($"{File}: {exception.Message}", exception));
            return [];
        }
    }

    public sealed class Data
    {
        public bool isEnabled;

        [JsonProperty(Required = Required.Always)]
        public string asset = "";
    }
}
