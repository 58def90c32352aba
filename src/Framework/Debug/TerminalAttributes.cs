namespace Quorvel.Framework;

/// <summary>Makes a public static method a command of the developers' console. Its parameters are the command's arguments.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TerminalCommandAttribute(string id, string? description = null) : Attribute
{
    public string Id => id;

    public string? Description => description;
}

/// <summary>Lets the console read a public static property, and set it where it has a setter.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TerminalPropertyAttribute(string id, string? description = null) : Attribute
{
    public string Id => id;

    public string? Description => description;
}

/// <summary>
/// Offers what may be written for a command's parameter, or for a property. The method gets the beginnings of a word and
/// gives the texts that fit.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class TerminalCommandAutoCompleteAttribute(string cmdId, string parameterName = "") : Attribute
{
    public string CmdId => cmdId;

    public string ParameterName => parameterName;
}
