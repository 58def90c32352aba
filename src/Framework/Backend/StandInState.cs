using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Quorvel.Framework;

/// <summary>What goes wrong with a service of the stand-in.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum StandInFault { None, Refuses, Babbles, Hangs, Unreachable }

/// <summary>The stand-in's memory and its settings, kept as a file that one may edit by hand.</summary>
public sealed class StandInState
{
    /// <summary>Seconds by which the server's clock is ahead of this computer's.</summary>
    public long TimeOffset { get; set; }

    /// <summary>By the name of the service.</summary>
    public Dictionary<string, StandInFault> Faults { get; init; } = [];
}
