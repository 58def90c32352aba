using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Quorvel.Framework;

/// <summary>What goes wrong with a service of the stand-in.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum StandInFault { None, Refuses, Babbles, Hangs, Unreachable }

/// <summary>
/// One of the maker's servers, answered inside the game. Its public properties are what it remembers and what may be set
/// about it; they outlive the run in the stand-in's file.
/// </summary>
public abstract class StandInService
{
    /// <summary>As callers of <see cref="Backend.AddressOf"/> give it.</summary>
    [JsonIgnore]
    public abstract string Name { get; }

    public StandInFault Fault { get; set; }

    /// <summary>Only requests whose path begins so meet the fault.</summary>
    public string FaultPath { get; set; } = "";

    /// <summary>So many requests still meet the fault; null means all.</summary>
    public int? FaultCount { get; set; }

    /// <summary>What it keeps of the player in files of its own.</summary>
    [JsonIgnore]
    public virtual IReadOnlyList<string> Records => [];

    /// <summary>Never called twice at a time, but on any thread. What it changes in the properties is kept.</summary>
    public abstract StandInReply Answer(StandInRequest request);

    /// <summary>Deletes what it keeps of the player.</summary>
    public virtual void Forget() { }

    internal StandInFault TakeFault(string path)
    {
        if (Fault == StandInFault.None || FaultCount <= 0 || !path.StartsWith(FaultPath, StringComparison.Ordinal))
            return StandInFault.None;
        FaultCount--;
        return Fault;
    }
}
