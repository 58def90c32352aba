using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>A filter over a whole picture: as it is, without colour, all white, or with its colours shifted.</summary>
public readonly record struct Look
{
    private const float RedWeight = 0.2126f;
    private const float GreenWeight = 0.7152f;
    private const float BlueWeight = 0.0722f;

    private static readonly Dictionary<Look, SKColorFilter> Filters = [];

    private Kind What { get; init; }

    private float Hue { get; init; }

    private float Saturation { get; init; }

    private float Brightness { get; init; }

    private enum Kind { Normal, Grey, White, Shift }

    public static readonly Look Normal = default;

    /// <summary>Without colour, for what cannot be used.</summary>
    public static readonly Look Grey = new() { What = Kind.Grey };

    /// <summary>The white shape of the picture, for flashes.</summary>
    public static readonly Look White = new() { What = Kind.White };

    /// <param name="degrees">Turn on the colour circle.</param>
    /// <param name="saturation">1 leaves it, 0 takes all colour away.</param>
    /// <param name="brightness">1 leaves it, 0 is black.</param>
    public static Look HueShift(float degrees, float saturation = 1, float brightness = 1) =>
        new() { What = Kind.Shift, Hue = degrees, Saturation = saturation, Brightness = brightness };

    /// <summary>Nothing for the normal look.</summary>
    internal SKColorFilter? Filter
    {
        get
        {
            if (What == Kind.Normal)
                return null;
            lock (Filters)
            {
                if (!Filters.TryGetValue(this, out var filter))
                    Filters[this] = filter = SKColorFilter.CreateColorMatrix(Matrix());
                return filter;
            }
        }
    }

    private float[] Matrix() => What switch
    {
        Kind.White => [0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 1, 0],
        Kind.Grey => Shift(0, 0, 1),
        _ => Shift(Hue, Saturation, Brightness),
    };

    /// <summary>Turns colours around the grey axis, keeping how bright they seem.</summary>
    private static float[] Shift(float degrees, float saturation, float brightness)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        cos *= saturation * brightness;
        sin *= saturation * brightness;
        var grey = brightness;
        return
        [
            RedWeight * (grey - cos) + cos - RedWeight * sin, GreenWeight * (grey - cos) - GreenWeight * sin, BlueWeight * (grey - cos) + (1 - BlueWeight) * sin, 0, 0,
            RedWeight * (grey - cos) + 0.143f * sin, GreenWeight * (grey - cos) + cos + 0.140f * sin, BlueWeight * (grey - cos) - 0.283f * sin, 0, 0,
            RedWeight * (grey - cos) - (1 - RedWeight) * sin, GreenWeight * (grey - cos) + GreenWeight * sin, BlueWeight * (grey - cos) + cos + BlueWeight * sin, 0, 0,
            0, 0, 0, 1, 0,
        ];
    }
}
