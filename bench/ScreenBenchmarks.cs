using BenchmarkDotNet.Attributes;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>A screen full of texts and widgets: a list of 60 cards, of which 13 are in view.</summary>
[MemoryDiagnoser]
public class ScreenBenchmarks
{
    private readonly List<Label> titles = [];
    private BenchWindow window = null!;
    private ScrollArea list = null!;
    private int count;

    [GlobalSetup]
    public void SetUp()
    {
        window = new BenchWindow();
        var screen = SceneObject.InCanvas("Screen");
        screen.Add<Canvas>();
        list = Lists.Column(screen);
        for (var i = 0; i < 60; i++)
            AddCard(list.Content!.SceneObject);
        window.Settle();
    }

    [GlobalCleanup]
    public void CleanUp() => window.Dispose();

    [Benchmark(Baseline = true, Description = "nothing changes")]
    public void Idle() => window.Frame();

    [Benchmark(Description = "the list glides")]
    public void Scrolling()
    {
        list.Progress = ++count % 500 / 500f;
        window.Frame();
    }

    [Benchmark(Description = "60 new texts")]
    public void NewTexts()
    {
        count++;
        foreach (var title in titles)
            title.Text = $"Card {count}";
        window.Frame();
    }

    private void AddCard(SceneObject rows)
    {
        var card = Kit.Card(rows, new Vector2(1060, 170)).SceneObject;
        Kit.Icon(Kit.Slot(card, 120).SceneObject, Kit.ObjectSprite("berries_4"), 96);
        titles.Add(Kit.Text(card, TextLook.Name, "Card"));
        titles[^1].Rect.Stretch(left: 170, bottom: 80, right: 430);
        var note = Kit.Text(card, TextLook.Body, "Two of them make <b>one</b> of the next, worth <color=#1078fc>twice</color> as much.");
        note.Rect.Stretch(left: 170, right: 430, top: 80);
        Kit.Button(card, ButtonColor.Blue, "Info", new Vector2(190, 100)).Image.Rect.AnchoredPosition = new Vector2(200, 0);
        Kit.Button(card, ButtonColor.Orange, "Sell", new Vector2(190, 100)).Image.Rect.AnchoredPosition = new Vector2(400, 0);
    }
}
