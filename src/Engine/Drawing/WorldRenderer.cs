namespace Hollowmarch.Engine;

/// <summary>Which part of a sprite shows where masks lie.</summary>
public enum MaskInteraction { None, VisibleInsideMask, VisibleOutsideMask }

/// <summary>
/// Something seen in the world. What is drawn on top is decided by the sorting layer, then by the order, then by the
/// place in the hierarchy.
/// </summary>
public abstract class WorldRenderer : Behaviour
{
    private string sortingLayer = SortingLayers.Objects;
    private int order;

    public string SortingLayer
    {
        get => sortingLayer;
        set => sortingLayer = value;
    }

    /// <summary>Order within the layer; higher is nearer.</summary>
    public int Order
    {
        get => order;
        set => order = value;
    }

    public MaskInteraction MaskInteraction { get; set; }

    /// <summary>The upright world rectangle that is covered.</summary>
    public abstract Rect Bounds { get; }
}
