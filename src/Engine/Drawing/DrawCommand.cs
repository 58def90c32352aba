using System.Numerics;
using SkiaSharp;

namespace Hollowmarch.Engine;

internal enum DrawKind
{
    CachedPicture,
    Image,
    Sliced,
    Shapes,
    Text,
    Box,
    BackdropFilter,

    // These hold for all commands up to their end.
    HardClip,
    SoftClip,
    PathClip,
    Layer,
}

/// <summary>How a command puts its colours down.</summary>
/// <param name="Line">Width of a line along the shape's edge; letters are filled as well, boxes are not.</param>
internal readonly record struct Paint(SKColor Color, SKColorFilter? Filter = null, SKBlendMode Blend = SKBlendMode.SrcOver, float Line = 0)
{
    /// <summary>For pictures, which bring their own colours.</summary>
    public static readonly Paint Plain = new(SKColors.White);

    public static Paint Faded(float alpha) => new(Engine.Color.White.WithAlpha(alpha));
}

/// <summary>
/// One thing to draw, as plain values. Equal commands leave equal pixels; their bounds are left out of it, because what
/// clips them is a command of its own.
/// </summary>
/// <param name="What">The picture, the letters or the path.</param>
/// <param name="From">The part of a cached picture that is shown.</param>
/// <param name="Place">From the command's own coordinates to pixels; y goes down in both.</param>
/// <param name="Bounds">All pixels that can be touched.</param>
internal readonly record struct DrawCommand(
    DrawKind Kind, object? What, SKRect From, SKRect To, float Radius, Matrix3x2 Place, Paint Paint, SKRectI Bounds)
{
    /// <summary>Ends the clip or layer that has otherwise the same values.</summary>
    public bool IsEnd { get; init; }

    /// <summary>Holds for the commands behind it.</summary>
    public bool IsOpening => Kind >= DrawKind.HardClip && !IsEnd;

    public bool Equals(DrawCommand other) =>
        Place == other.Place && ReferenceEquals(What, other.What) && Kind == other.Kind && IsEnd == other.IsEnd
        && To == other.To && From == other.From && Radius == other.Radius && Paint == other.Paint;

    /// <summary>Few values tell nearly all commands apart, and this is asked for each command of a moving picture.</summary>
    public override int GetHashCode() => HashCode.Combine(What, Place.M31, Place.M32);

    /// <summary>The same, so many pixels further right and down.</summary>
    public DrawCommand Moved(SKPointI shift) => this with
    {
        Place = Place with { M31 = Place.M31 + shift.X, M32 = Place.M32 + shift.Y },
        Bounds = SKRectI.Create(Bounds.Left + shift.X, Bounds.Top + shift.Y, Bounds.Width, Bounds.Height),
    };
}
