namespace Quorvel.Framework;

/// <summary>Brings stored data from one version of the application to another.</summary>
public interface IVersionChangeMigrator
{
    string FromVersion { get; }

    string ToVersion { get; }

    string MigratorKey { get; }

    void Backup();

    /// <summary>False, like an error, means that the data is not migrated.</summary>
    bool Migrate();

    /// <summary>Called after an error in <see cref="Migrate"/>.</summary>
    void Rollback();

    /// <summary>Called at the end in every case.</summary>
    void Destroy();
}

/// <summary>For a version that changes no data.</summary>
public sealed class EmptyVersionChangeMigrator(string fromVersion, string toVersion) : AbstractVersionChangeMigrator(fromVersion, toVersion)
{
    public override bool Migrate() => true;
}

public abstract class AbstractVersionChangeMigrator(string fromVersion, string toVersion) : IVersionChangeMigrator
{
    public string FromVersion => fromVersion;

    public string ToVersion => toVersion;

    public string MigratorKey => fromVersion + "_" + toVersion;

    public virtual void Backup() { }

    public abstract bool Migrate();

    public virtual void Rollback() { }

    public virtual void Destroy() { }
}
