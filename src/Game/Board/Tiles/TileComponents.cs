namespace Quorvel.Pinegrove;

/// <summary>A kind of tile; it may bring forth objects.</summary>
[Config]
public sealed class TileConfig : IComponent
{
    public bool generateObject;

    /// <summary>Seconds until something grows, drawn anew each time.</summary>
    public float generationTimeMin;
    public float generationTimeMax;

    [RefersTo(typeof(GridObjectComponent))]
    public string[]? objects;
}

/// <summary>The tile brings forth one of the objects when the timer reaches the duration.</summary>
[Game]
public sealed class TileObjectGenerationComponent : IComponent
{
    public float timer;
    public float duration;
    public string[] objects;
}
