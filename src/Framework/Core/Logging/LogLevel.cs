namespace Quorvel.Framework;

public enum LogLevel
{
    Verbose,
    Debug,
    Info,
    Warning,
    Critical,
    Fatal,

    /// <summary>Printed as "Debug", but switched on its own.</summary>
    Custom,
}
