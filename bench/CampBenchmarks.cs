using BenchmarkDotNet.Attributes;

namespace Hollowmarch.Bench;

/// <summary>A frame of the running game with a full board in view.</summary>
[MemoryDiagnoser]
public class CampBenchmarks
{
    private const int MistRows = 8;

    private BenchCamp camp = null!;

    public enum Life { Still, Alive, AliveWithMist }

    [Params(Painter.Processor, Painter.OpenGL)]
    public Painter Painter { get; set; }

    [Params(Life.Still, Life.Alive, Life.AliveWithMist)]
    public Life Camp { get; set; }

    [GlobalSetup]
    public void SetUp() => camp = new BenchCamp(Painter, isAlive: Camp != Life.Still, Camp == Life.AliveWithMist ? MistRows : 0);

    [GlobalCleanup]
    public void CleanUp() => camp.Dispose();

    [Benchmark(Description = "the player does nothing")]
    public void Rest() => camp.Rest();

    [Benchmark(Description = "one object is dragged")]
    public void Drag() => camp.Drag();

    [Benchmark(Description = "the view glides")]
    public void Glide() => camp.Glide();
}
