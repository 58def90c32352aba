namespace Hollowmarch.Engine;

/// <summary>Where a picture shows if there are masks.</summary>
public enum MaskInteraction { None, VisibleInsideMask, VisibleOutsideMask }

/// <summary>Something seen in the world.</summary>
public abstract class WorldRenderer : Sorted
{
    public MaskInteraction MaskInteraction { get; set; }

    /// <summary>The upright world rectangle that is covered; nothing when there is nothing to see.</summary>
    public abstract Rect? Bounds { get; }

    /// <summary>Place in the order of drawing, 0 being the farthest.</summary>
    internal int DrawIndex { get; set; } = -1;

    internal abstract void Draw(WorldPainter painter);
}
