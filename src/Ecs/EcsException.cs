namespace Hollowmarch.Ecs;

/// <summary>A rule of the entity world was broken. The hint says what the caller should do instead.</summary>
public sealed class EcsException(string message, string hint) : Exception($"{message}\n{hint}")
{
    public string Hint { get; } = hint;
}
