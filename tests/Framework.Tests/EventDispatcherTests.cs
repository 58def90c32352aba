using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class EventDispatcherTests : IDisposable
{
    private readonly List<string> calls = [];

    public void Dispose() => EventDispatcher.Reset();

    [Fact]
    public void Last_added_listener_hears_first_and_leavers_disturb_nobody()
    {
        EventDispatchAction? leaver = null;
        leaver = (_, _) =>
        {
            calls.Add("B");
            EventDispatcher.RemoveEventListener("e", leaver);
            EventDispatcher.AddEventListener("e", (_, _) => calls.Add("new"));
        };
        EventDispatcher.AddEventListener("e", (_, _) => calls.Add("A"));
        EventDispatcher.AddEventListener("e", leaver);
        EventDispatcher.AddEventListener("e", (_, _) => calls.Add("C"));

        EventDispatcher.DispatchEvent("e");
        EventDispatcher.DispatchEvent("e");

        Assert.Equal(["C", "B", "A", "new", "C", "A"], calls);
    }

    [Fact]
    public void One_shot_listener_is_called_once_even_when_it_raises_the_event_again()
    {
        EventDispatcher.AddEventListener("e", (_, _) => calls.Add("permanent"));
        EventDispatcher.AddEventListener("e", (type, payload) =>
        {
            calls.Add("once");
            EventDispatcher.DispatchEvent(type, payload);
        }, dispatchOnce: true);

        EventDispatcher.DispatchEvent("e");

        Assert.Equal(["once", "permanent", "permanent"], calls);
        Assert.Equal(1, EventDispatcher.EventListenerCountByType("e"));
    }
}
