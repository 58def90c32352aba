using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class TutorialEventTests : IDisposable
{
    private readonly List<string> calls = [];

    public void Dispose() => PerRun.End();

    [Fact]
    public void Listeners_may_come_and_go_while_they_are_called()
    {
        TutorialEvent happened = "happened";
        happened.AddListener(Forgotten);
        happened.AddListener(Forgotten);
        happened.AddListener((type, payload) => calls.Add($"{type} {payload?["id"]}"));
        happened.AddListener((_, payload) =>
        {
            calls.Add("last");
            happened.RemoveListener(Forgotten);
            happened.AddListener((_, _) => calls.Add("new"));
            if (calls.Count == 1)
                happened.Dispatch(new Dictionary<string, object?> { ["id"] = "inner" });
        });

        happened.Dispatch(new Dictionary<string, object?> { ["id"] = "outer" });

        // The last added is called first. The inner event hears of all that was added before it, the outer one of nothing new.
        Assert.Equal(["last", "new", "last", "happened inner", "happened outer"], calls);
        Assert.Equal(["happened | 4"], TutorialEventDispatcher.ListEvents());
    }

    private void Forgotten(string type, IReadOnlyDictionary<string, object?>? payload) => calls.Add("forgotten");
}
