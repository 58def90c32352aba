using BenchmarkDotNet.Attributes;
using Hollowmarch.Ecs;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>One component comes, changes and goes while 50 groups and 20 collectors follow it.</summary>
[MemoryDiagnoser]
public class EntityChanges
{
    private const int Groups = 50;
    private const int Collectors = 20;

    private readonly HashSet<object>[] sets = [.. Enumerable.Range(0, Groups + Collectors).Select(_ => new HashSet<object>())];
    private readonly ICollector<GameEntity>[] collectors = new ICollector<GameEntity>[Collectors];
    private GameEntity entity = null!;

    [GlobalSetup]
    public void Build()
    {
        var game = new Contexts().game;
        for (var i = 0; i < Groups; i++)
        {
            var matcher = GameMatcher.Position.NoneOf(i);
            game.GetGroup(matcher);
            if (i < Collectors)
                collectors[i] = game.CreateCollector(matcher.AddedOrRemoved());
        }

        for (var i = 0; i < 1000; i++)
            game.CreateEntity().AddPosition(default);
        entity = game.CreateEntity();
    }

    /// <summary>The same bookkeeping by hand, with a set for each group and collector.</summary>
    [Benchmark(Baseline = true)]
    public void PlainSets()
    {
        foreach (var set in sets)
            set.Add(entity);
        foreach (var set in sets)
            set.Contains(entity);
        foreach (var set in sets)
            set.Remove(entity);
    }

    [Benchmark]
    public void AddReplaceRemove()
    {
        entity.AddPosition(new Vector3(1, 2, 3));
        entity.ReplacePosition(new Vector3(4, 5, 6));
        entity.RemovePosition();
        foreach (var collector in collectors)
            collector.Clear();
    }
}

/// <summary>Reads one component of 10,000 entities.</summary>
[MemoryDiagnoser]
public class EntityWalk
{
    private readonly PositionComponent[] components = new PositionComponent[10_000];
    private IGroup<GameEntity> group = null!;

    [GlobalSetup]
    public void Build()
    {
        var game = new Contexts().game;
        group = game.GetGroup(GameMatcher.Position);
        for (var i = 0; i < components.Length; i++)
        {
            var entity = game.CreateEntity();
            entity.AddPosition(new Vector3(i, 0, 0));
            components[i] = entity.position;
        }
    }

    [Benchmark(Baseline = true)]
    public float PlainArray()
    {
        var sum = 0f;
        foreach (var component in components)
            sum += component.value.x;
        return sum;
    }

    [Benchmark]
    public float Group()
    {
        var sum = 0f;
        foreach (var entity in group.GetEntities())
            sum += entity.position.value.x;
        return sum;
    }
}

/// <summary>A frame in which nothing has changed.</summary>
[MemoryDiagnoser]
public class IdleSystems
{
    private readonly Feature systems = new();

    [GlobalSetup]
    public void Build()
    {
        var contexts = new Contexts();
        for (var i = 0; i < 300; i++)
            systems.Add(new PositionEventSystem(contexts));
        contexts.game.CreateEntity().AddPosition(default);
        systems.Execute();
    }

    [Benchmark]
    public void Pass() => systems.Execute();
}
