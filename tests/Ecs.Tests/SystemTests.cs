using Xunit;

namespace Hollowmarch.Ecs.Tests;

public sealed class SystemTests
{
    private readonly LandContext land = new Contexts().land;

    [Fact]
    public void A_system_sees_each_entity_once_and_its_own_changes_in_the_next_run()
    {
        var system = new HeatingSystem(land);
        var (hot, cold, gone) = (land.CreateEntity(), land.CreateEntity(), land.CreateEntity());
        cold.AddHeat(5, null);
        hot.AddHeat(0, null);
        hot.ReplaceHeat(1, null);
        gone.AddHeat(0, null);
        gone.Destroy();
        cold.ReplaceHeat(0, null);

        for (var run = 0; run < 5; run++)
            system.Execute();

        Assert.Equal([[cold, hot], [cold, hot], [cold]], system.Runs);
    }

    [Fact]
    public void Lists_run_their_members_in_order_and_reach_reactive_systems_at_any_depth()
    {
        var log = new List<string>();
        var system = new HeatingSystem(land);
        var inner = new Feature("inner").Add(new Note(log, "b")).Add(system);
        var root = new Feature().Add(new Note(log, "a")).Add(inner).Add(new Note(log, "c"));
        root.Initialize();
        root.Execute();
        root.Cleanup();
        root.TearDown();
        Assert.Equal(
            ["a start", "b start", "c start", "a", "b", "c", "a clean", "b clean", "c clean", "a end", "b end", "c end"],
            log);

        land.CreateEntity().AddHeat(0, null);
        root.DeactivateReactiveSystems();
        root.ClearReactiveSystems();
        land.CreateEntity().AddHeat(0, null);
        root.Execute();
        Assert.Empty(system.Runs);

        root.ActivateReactiveSystems();
        land.CreateEntity().AddHeat(2, null);
        root.Execute();
        Assert.Single(system.Runs);
    }

    [Fact]
    public void Components_of_one_frame_end_in_the_clean_up()
    {
        var contexts = new Contexts();
        var (blinking, spark) = (contexts.land.CreateEntity(), contexts.land.CreateEntity());
        blinking.isBlink = true;
        spark.AddSpark([]);
        spark.isBlink = true;

        new LandCleanupSystems(contexts).Cleanup();

        Assert.Equal([blinking], contexts.land.GetEntities());
        Assert.False(blinking.isBlink);
    }

    /// <summary>Whoever says no more than its triggers hears only of what has not been undone.</summary>
    [Theory]
    [InlineData("heat", true)]
    [InlineData("heat, cool", false)]
    [InlineData("blink", false)]
    [InlineData("blink, rest", true)]
    [InlineData("blink, rest, blink", false)]
    [InlineData("heat, die", false)]
    public void A_system_runs_while_one_of_its_triggers_still_holds(string changes, bool runs)
    {
        var (heated, rested) = (new WatchingSystem(land, LandMatcher.Heat), new WatchingSystem(land, LandMatcher.Blink.Removed()));
        var entity = land.CreateEntity();
        foreach (var change in changes.Split(", "))
        {
            switch (change)
            {
                case "heat": entity.AddHeat(1, null); break;
                case "cool": entity.RemoveHeat(); break;
                case "die": entity.Destroy(); break;
                default: entity.isBlink = change == "blink"; break;
            }
        }

        heated.Execute();
        rested.Execute();

        Assert.Equal(runs ? [entity] : [], [.. heated.Seen, .. rested.Seen]);
    }

    private sealed class WatchingSystem(LandContext land, Trigger<LandEntity> trigger) : ReactiveSystem<LandEntity>(land, trigger)
    {
        public List<LandEntity> Seen { get; } = [];

        protected override void Execute(List<LandEntity> entities) => Seen.AddRange(entities);
    }

    [Fact]
    public void Stopped_collectors_forget_and_gather_no_more()
    {
        var collector = land.CreateCollector(LandMatcher.Heat);
        land.CreateEntity().AddHeat(1, null);

        land.StopCollectors();
        land.CreateEntity().AddHeat(1, null);

        Assert.Equal(0, collector.Count);
    }

    /// <summary>Warms every changed entity by one until it has three.</summary>
    private sealed class HeatingSystem(LandContext land) : ReactiveSystem<LandEntity>(land, LandMatcher.Heat)
    {
        public List<LandEntity[]> Runs { get; } = [];

        protected override bool Filter(LandEntity entity) => entity.hasHeat && entity.heat.value < 3;

        protected override void Execute(List<LandEntity> entities)
        {
            Runs.Add([.. entities]);
            foreach (var entity in entities)
                entity.ReplaceHeat(entity.heat.value + 1, null);
        }
    }

    private sealed class Note(List<string> log, string name) : IInitializeSystem, IExecuteSystem, ICleanupSystem, ITearDownSystem
    {
        public void Initialize() => log.Add(name + " start");

        public void Execute() => log.Add(name);

        public void Cleanup() => log.Add(name + " clean");

        public void TearDown() => log.Add(name + " end");
    }
}
