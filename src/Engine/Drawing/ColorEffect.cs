using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>What is done to a picture's colours before it is shown.</summary>
internal readonly record struct ColorEffect(Look Look, Color Tint)
{
    private const int ManyFilters = 500;

    private static readonly Dictionary<ColorEffect, SKColorFilter> Filters = [];

    public static readonly ColorEffect Plain = new(Look.Normal, Color.White);

    public bool IsPlain => this == Plain;

    /// <summary>Nothing for the plain effect.</summary>
    public SKColorFilter? Filter
    {
        get
        {
            if (Tint == Color.White)
                return Look.Filter;
            lock (Filters)
            {
                if (Filters.TryGetValue(this, out var filter))
                    return filter;
                if (Filters.Count > ManyFilters)
                    Filters.Clear(); // colours that change over time would gather without end
                filter = SKColorFilter.CreateBlendMode(Tint, SKBlendMode.Modulate);
                if (Look.Filter is { } look)
                    filter = SKColorFilter.CreateCompose(filter, look);
                return Filters[this] = filter;
            }
        }
    }

    /// <summary>Opacity is no part of it, because fading costs nothing.</summary>
    public static ColorEffect Of(Look look, Color color) => new(look, color.WithAlpha(1));
}
