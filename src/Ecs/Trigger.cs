namespace Hollowmarch.Ecs;

[Flags]
internal enum GroupChange
{
    None = 0,
    Added = 1,
    Removed = 2,
    Replaced = Added | Removed,
}

/// <summary>A change that a collector waits for. A matcher alone stands for entities that join its group.</summary>
public readonly struct Trigger<TEntity>
    where TEntity : Entity
{
    internal Trigger(Matcher<TEntity> matcher, GroupChange change)
    {
        Matcher = matcher;
        Change = change;
    }

    internal Matcher<TEntity> Matcher { get; }

    internal GroupChange Change { get; }

    /// <summary>Whether a change that has been gathered has not been undone since.</summary>
    internal bool HoldsFor(TEntity entity) => Change switch
    {
        GroupChange.Added => Matcher.Matches(entity),
        GroupChange.Removed => !Matcher.Matches(entity),
        _ => true,
    };

    public static implicit operator Trigger<TEntity>(Matcher<TEntity> matcher) => matcher.Added();
}
