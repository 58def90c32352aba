using Quorvel.Pinegrove;

/// <summary>All records of the configuration files by id, on an entity of its own.</summary>
[Config, Unique]
public sealed class ConfigComponent : IComponent
{
    public Dictionary<string, ConfigEntity> entities;
}
