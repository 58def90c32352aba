using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Which graph leads, what counts as done, and where the next run goes on. Tapping a tile or clearing it leads on.</summary>
public sealed class TutorialGraphTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly GraphWriter.Memory memory = new();
    private readonly List<string> changes = [];

    public TutorialGraphTests() => EventDispatcher.AddEventListener(
        Constants.Game.TUTORIAL_STEP_CHANGED, (_, payload) => changes.Add($"{payload!["newGroupId"]}/{payload["newStepId"]}"));

    public void Dispose()
    {
        host.Dispose();
        EventDispatcher.Reset();
        PerRun.End();
    }

    [Fact]
    public void One_group_leads_and_the_others_wait_for_its_end()
    {
        var tutorial = Load(Two());
        Assert.Equal((false, true), (tutorial.IsGroupCompleted("first"), tutorial.IsGroupCompleted("unknown")));

        TutorialEvents.OnTileTapped.Dispatch(); // both wait for it, the one that was loaded last hears it first
        Assert.Equal("second_1", tutorial.CurrentStepNode!.id);
        TutorialEvents.OnTileTapped.Dispatch(); // the first is silent now
        TutorialEvents.OnTilePurchased.Dispatch();
        Assert.Equal((true, true, false), (tutorial.IsGroupCompleted("second"), tutorial.IsStepCompleted("second_1"), tutorial.IsStepCompleted("first_1")));
        TutorialEvents.OnTileTapped.Dispatch();

        Assert.Equal(["second/second_1", "/", "first/first_1"], changes);
        Assert.Equal("""{"completedGroup":["second"],"completedSteps":["second_1"],"checkpoint":{"groupId":null,"stepId":null,"nodeGuid":null}}""", memory.Text);
    }

    [Fact]
    public void An_answer_without_a_way_on_waits_again()
    {
        var tutorial = Load(new GraphWriter().Entry("group", "tapped").Event("tapped", "TileTapped", "step").Step("step", "bought")
            .Event("bought", "TilePurchased", "never").Node("never", "HasEnemyInLevelCondition", null, "True:exit").Node("exit", "Exit"));
        TutorialEvents.OnTileTapped.Dispatch();
        TutorialEvents.OnTilePurchased.Dispatch();
        TutorialEvents.OnTilePurchased.Dispatch();

        Assert.False(tutorial.IsGroupCompleted("group"));
        Assert.Equal(["OnTileTapped | 0", "OnTilePurchased | 1"], TutorialEventDispatcher.ListEvents());
        Assert.Equal(["group/step"], changes);
    }

    [Fact]
    public void The_next_run_goes_on_at_a_checkpoint()
    {
        var graph = new GraphWriter().Entry("group", "tapped").Event("tapped", "TileTapped", "one").Node("one", "Step", new { id = "one", isCheckpoint = true }, "bought")
            .Event("bought", "TilePurchased", "exit").Node("exit", "Exit");
        Load(graph);
        TutorialEvents.OnTileTapped.Dispatch();
        PerRun.End();

        var tutorial = Load(graph);
        tutorial.ResumeLastCheckpoint();
        Assert.Equal("one", tutorial.CurrentStepNode!.id);
        TutorialEvents.OnTilePurchased.Dispatch();
        Assert.True(tutorial.IsGroupCompleted("group"));
        Assert.Null(tutorial.TutorialData.checkpoint.groupId);
    }

    [Fact]
    public void Switched_off_everything_counts_as_done_and_nothing_is_lost()
    {
        var tutorial = Load(Two());
        tutorial.IsTutorialDisabled = true;
        TutorialEvents.OnTileTapped.Dispatch();
        Assert.Equal((true, true), (tutorial.IsGroupCompleted("first"), tutorial.IsStepCompleted("second_1")));
        Assert.Null(tutorial.CurrentStepNode);

        tutorial.IsTutorialDisabled = false;
        TutorialEvents.OnTileTapped.Dispatch();
        Assert.False(tutorial.IsGroupCompleted("first"));
        Assert.NotNull(tutorial.CurrentStepNode);
        Assert.Equal(0, memory.Writes);
    }

    private static GraphWriter Two()
    {
        var graph = new GraphWriter().Node("exit", "Exit").Node("exit2", "Exit");
        foreach (var (group, exit) in new[] { ("first", "exit"), ("second", "exit2") })
        {
            graph.Entry(group, $"{group}_tapped").Event($"{group}_tapped", "TileTapped", $"{group}_1").Step($"{group}_1", $"{group}_bought")
                .Event($"{group}_bought", "TilePurchased", exit);
        }
        return graph;
    }

    private TutorialService Load(GraphWriter graph)
    {
        var tutorial = new TutorialService(memory);
        tutorial.LoadData();
        tutorial.LoadGraph(graph.ToString());
        return tutorial;
    }
}
