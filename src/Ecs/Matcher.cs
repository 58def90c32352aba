using System.Globalization;

namespace Hollowmarch.Ecs;

/// <summary>Starts matchers. The matcher class of each context forwards to it.</summary>
public static class Matcher
{
    /// <summary>Selects the entities with the one component.</summary>
    public static Matcher<TEntity> Of<TEntity>(int index, IReadOnlyList<string> componentNames)
        where TEntity : Entity => new([index], [], [], componentNames);

    public static Matcher<TEntity> AllOf<TEntity>(params int[] indices)
        where TEntity : Entity => new(indices, [], [], null);

    public static Matcher<TEntity> AllOf<TEntity>(params Matcher<TEntity>[] matchers)
        where TEntity : Entity => new(SingleIndices(matchers), [], [], NamesOf(matchers));

    public static Matcher<TEntity> AnyOf<TEntity>(params int[] indices)
        where TEntity : Entity => new([], indices, [], null);

    public static Matcher<TEntity> AnyOf<TEntity>(params Matcher<TEntity>[] matchers)
        where TEntity : Entity => new([], SingleIndices(matchers), [], NamesOf(matchers));

    internal static int[] SingleIndices<TEntity>(Matcher<TEntity>[] matchers)
        where TEntity : Entity => Array.ConvertAll(matchers, matcher => matcher.SingleIndex);

    private static IReadOnlyList<string>? NamesOf<TEntity>(Matcher<TEntity>[] matchers)
        where TEntity : Entity => matchers.FirstOrDefault(matcher => matcher.ComponentNames != null)?.ComponentNames;
}

/// <summary>
/// Selects entities by the components they have: all of some, any of others, none of the rest. Matchers never change;
/// equal ones share their group.
/// </summary>
public sealed class Matcher<TEntity> : IEquatable<Matcher<TEntity>>
    where TEntity : Entity
{
    private readonly int[] all;
    private readonly int[] any;
    private readonly int[] none;
    private readonly int hash;

    internal Matcher(int[] all, int[] any, int[] none, IReadOnlyList<string>? componentNames)
    {
        this.all = Ordered(all);
        this.any = Ordered(any);
        this.none = Ordered(none);
        ComponentNames = componentNames;
        Indices = Ordered([.. all, .. any, .. none]);

        var code = new HashCode();
        foreach (var index in (int[])[.. this.all, -1, .. this.any, -1, .. this.none])
            code.Add(index);
        hash = code.ToHashCode();
    }

    /// <summary>Serves the printed form only.</summary>
    public IReadOnlyList<string>? ComponentNames { get; }

    /// <summary>Every component that the matcher looks at.</summary>
    internal int[] Indices { get; }

    internal int SingleIndex => Indices is [var index]
        ? index
        : throw new EcsException($"{this} looks at {Indices.Length} components.", "Combine matchers of one component each.");

    public Matcher<TEntity> AnyOf(params int[] indices) => new(all, indices, none, ComponentNames);

    public Matcher<TEntity> AnyOf(params Matcher<TEntity>[] matchers) => AnyOf(Matcher.SingleIndices(matchers));

    public Matcher<TEntity> NoneOf(params int[] indices) => new(all, any, indices, ComponentNames);

    public Matcher<TEntity> NoneOf(params Matcher<TEntity>[] matchers) => NoneOf(Matcher.SingleIndices(matchers));

    /// <summary>Entities that join the group, or have one of its components replaced.</summary>
    public Trigger<TEntity> Added() => new(this, GroupChange.Added);

    /// <summary>Entities that leave the group, or have one of its components replaced.</summary>
    public Trigger<TEntity> Removed() => new(this, GroupChange.Removed);

    public Trigger<TEntity> AddedOrRemoved() => new(this, GroupChange.Added | GroupChange.Removed);

    public bool Matches(TEntity entity) =>
        entity.HasAllComponents(all)
        && (any.Length == 0 || entity.HasAnyComponent(any))
        && (none.Length == 0 || !entity.HasAnyComponent(none));

    public bool Equals(Matcher<TEntity>? other) =>
        other != null
        && all.AsSpan().SequenceEqual(other.all)
        && any.AsSpan().SequenceEqual(other.any)
        && none.AsSpan().SequenceEqual(other.none);

    public override bool Equals(object? obj) => Equals(obj as Matcher<TEntity>);

    public override int GetHashCode() => hash;

    public override string ToString()
    {
        var parts = new[] { Print("AllOf", all), Print("AnyOf", any), Print("NoneOf", none) };
        return string.Join(".", parts.Where(part => part.Length > 0));
    }

    private string Print(string word, int[] indices) => indices.Length == 0
        ? ""
        : $"{word}({string.Join(", ", indices.Select(index => ComponentNames?[index] ?? index.ToString(CultureInfo.InvariantCulture)))})";

    private static int[] Ordered(int[] indices) => [.. indices.Distinct().Order()];
}
