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

    /// <summary>Warms every changed entity by one until it has three.</summary>
    private sealed class HeatingSystem(LandContext land) : ReactiveSystem<LandEntity>(land)
    {
        public List<LandEntity[]> Runs { get; } = [];

        protected override ICollector<LandEntity> GetTrigger(IContext<LandEntity> context) => context.CreateCollector(LandMatcher.Heat);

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
