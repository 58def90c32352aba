namespace Hollowmarch.Engine;

/// <summary>Draws everything below its object as one, at one place in the order; inside, the usual order holds.</summary>
public sealed class SortingGroup : Behaviour
{
    public string SortingLayer { get; set; } = SortingLayers.Objects;

    public int Order { get; set; }
}
