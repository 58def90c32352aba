using Xunit;

namespace Hollowmarch.Ecs.Tests;

public sealed class EventTests
{
    private readonly Contexts contexts = new();
    private readonly LandEventSystems systems;
    private readonly List<string> calls = [];

    public EventTests() => systems = new LandEventSystems(contexts);

    /// <summary>What each kind of listener hears of a change within one frame, in the order of the event systems.</summary>
    [Theory]
    [InlineData("add", "self 7", "any 7")]
    [InlineData("add, replace", "self 8", "any 8")]
    [InlineData("add, remove", "self removed", "any removed")]
    [InlineData("add, remove, add", "self 7", "any 7")]
    [InlineData("add, destroy", "any removed")]
    public void Listeners_hear_of_the_state_at_the_end_of_the_frame(string changes, params string[] expected)
    {
        var entity = contexts.land.CreateEntity();
        var listener = new Listener(calls);
        listener.ListenTo(entity);
        listener.ListenToAny(contexts.land.CreateEntity());

        foreach (var change in changes.Split(", "))
        {
            switch (change)
            {
                case "add": entity.AddHeat(7, null); break;
                case "replace": entity.ReplaceHeat(8, null); break;
                case "remove": entity.RemoveHeat(); break;
                default: entity.Destroy(); break;
            }
        }

        systems.Execute();
        systems.Execute();

        Assert.Equal(expected, calls);
    }

    [Fact]
    public void Listeners_may_come_and_go_during_the_calls()
    {
        var (entity, panel) = (contexts.land.CreateEntity(), contexts.land.CreateEntity());
        var (leaving, late) = (new Listener(calls), new Listener(calls));
        var closing = new Listener(calls) { OnCall = () => { panel.Destroy(); late.ListenToAny(entity); } };
        closing.ListenToAny(contexts.land.CreateEntity());
        leaving.OnCall = () => entity.RemoveHeatListener(leaving);
        leaving.ListenTo(entity);
        entity.AddHeatListener(leaving);
        new Listener(calls).ListenToAny(panel);

        entity.AddHeat(1, null);
        systems.Execute();

        Assert.Equal(["self 1", "self 1", "any 1", "any 1"], calls);
        Assert.Equal([leaving], entity.heatListener.value);
    }

    [Fact]
    public void A_listener_may_take_the_component_from_an_entity_whose_turn_is_still_to_come()
    {
        var (first, second) = (contexts.land.CreateEntity(), contexts.land.CreateEntity());
        var thief = new Listener(calls) { OnCall = () => second.RemoveHeat() };
        thief.ListenTo(first);
        new Listener(calls).ListenTo(second);
        first.AddHeat(1, null);
        second.AddHeat(2, null);

        systems.Execute();
        systems.Execute();

        Assert.Equal(["self 1", "self removed"], calls);
    }

    [Fact]
    public void The_listener_component_stays_when_asked_to()
    {
        var entity = contexts.land.CreateEntity();
        var listener = new Listener(calls);
        entity.AddHeatListener(listener);
        entity.RemoveHeatListener(listener, removeComponentWhenEmpty: false);

        Assert.Empty(entity.heatListener.value);
        entity.RemoveHeatListener(listener);
        Assert.Throws<EcsException>(() => entity.RemoveHeatListener(listener));
    }

    [Fact]
    public void One_call_subscribes_to_all_events_that_the_class_names_and_one_ends_them()
    {
        var entity = contexts.land.CreateEntity();
        var (staying, leaving) = (new Listener(calls), new Listener([]));
        entity.AddListeners(staying);
        entity.AddListeners(leaving);
        entity.RemoveListeners(leaving);

        entity.AddHeat(7, null);
        systems.Execute();
        entity.RemoveHeat();
        systems.Execute();
        Assert.Equal(["self 7", "any 7", "self removed", "any removed"], calls);

        entity.RemoveListeners(staying);
        Assert.Empty(entity.GetComponentIndices());
        entity.Destroy();
        entity.RemoveListeners(staying);
    }

    private sealed class Listener(List<string> calls)
        : IHeatListener, IHeatRemovedListener, IAnyHeatListener, IAnyHeatRemovedListener
    {
        public Action? OnCall { get; set; }

        public void ListenTo(LandEntity entity)
        {
            entity.AddHeatListener(this);
            entity.AddHeatRemovedListener(this);
        }

        public void ListenToAny(LandEntity holder)
        {
            holder.AddAnyHeatListener(this);
            holder.AddAnyHeatRemovedListener(this);
        }

        public void OnHeat(LandEntity entity, float value, string? source) => Note($"self {value}");

        public void OnHeatRemoved(LandEntity entity) => Note("self removed");

        public void OnAnyHeat(LandEntity entity, float value, string? source) => Note($"any {value}");

        public void OnAnyHeatRemoved(LandEntity entity) => Note("any removed");

        private void Note(string call)
        {
            calls.Add(call);
            var action = OnCall;
            OnCall = null;
            action?.Invoke();
        }
    }
}
