using BenchmarkDotNet.Attributes;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>What the head-up display adds to a resting frame of the camp.</summary>
public class HeadUpDisplayBenchmarks
{
    private BenchWindow window = null!;

    [Params(false, true)]
    public bool IsShown { get; set; }

    [GlobalSetup]
    public void SetUp()
    {
        window = new BenchWindow();
        BenchGame.Start();
        while (UIManager.Instance?.GetActivePanels().Count is not > 0)
            window.Frame();
        var game = Contexts.sharedInstance.game;
        game.GetGroup(GameMatcher.CampObject).GetEntities()[0].ReplaceSelectedCampObject(newIsUp: false);
        window.Settle();
        UIManager.Instance.SceneObject.SetActive(IsShown);
        window.Settle();
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        window.Dispose();
        GameProgram.Reset();
    }

    [Benchmark]
    public void Frame() => window.Frame();
}
