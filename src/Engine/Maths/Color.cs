/*
 * Holds colours as four floats and carries them from hex text to Skia and back to text. Hex digits
 * are parsed into one 32-bit number, which is then split into channels. Calculations in between do
 * not cut the channels themselves, so values above 1 can arise and last until a colour becomes
 * bytes, where both the Skia conversion and the text form cut and round them the same way.
 */
using System.Globalization;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>A colour with channels from 0 to 1, not premultiplied.</summary>
public struct Color(float r, float g, float b, float a = 1) : IEquatable<Color>
{
    public float r = r;
    public float g = g;
    public float b = b;
    public float a = a;

    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    /// <summary>
    /// Equal to default(Color), so an unset field is transparent black.
    /// </summary>
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Reads "#rgb", "#rrggbb" or "#rrggbbaa"; the # may be missing. Anything else is an error.</summary>
    public static Color FromHex(string text) =>
        TryFromHex(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour like #rrggbb");

    public static bool TryFromHex(ReadOnlySpan<char> text, out Color color)
    {
        // Set first, so that every failure leaves the caller with Clear.
        color = Clear;
        text = text.TrimStart('#');
        // The hex style takes neither signs nor spaces, and empty text fails here too. The digit
        // count is checked afterwards, because the number alone does not show it.
        if (!uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits))
            return false;
        switch (text.Length)
        {
            case 3:
                // One digit spans 0 to 15, so 8 gives 8/15, the same as 88 in the long form:
                // 136/255.
                color = new Color((bits >> 8 & 15) / 15f, (bits >> 4 & 15) / 15f, (bits & 15) / 15f);
                return true;
            case 6:
                // Moves the colour up and fills in full alpha: 336699 becomes 336699ff.
                color = FromBytes(bits << 8 | 255);
                return true;
            case 8:
                color = FromBytes(bits);
                return true;
            default:
                return false;
        }
    }

    private static Color FromBytes(uint rgba) =>
        new((rgba >> 24) / 255f, (rgba >> 16 & 255) / 255f, (rgba >> 8 & 255) / 255f, (rgba & 255) / 255f);

    public readonly Color WithAlpha(float alpha) => new(r, g, b, alpha);

    public static Color Lerp(Color from, Color to, float t)
    {
        t = Math.Clamp(t, 0f, 1f);
        return new Color(from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t, from.a + (to.a - from.a) * t);
    }

    /// <summary>Tints one colour with another, channel by channel.</summary>
    public static Color operator *(Color one, Color other) =>
        new(one.r * other.r, one.g * other.g, one.b * other.b, one.a * other.a);

    public static bool operator ==(Color one, Color other) => one.Equals(other);

    public static bool operator !=(Color one, Color other) => !one.Equals(other);

    public static implicit operator SKColor(Color c) => new(Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a));

    /// <summary>
    /// Adding a half rounds to the nearest byte, since the cast alone cuts off: 0.5 gives 128, not
    /// 127.
    /// </summary>
    private static byte Byte(float channel) => (byte)(Math.Clamp(channel, 0f, 1f) * 255f + 0.5f);

    /// <summary>
    /// Compares exactly, so colours that differ by a rounding error are not equal.
    /// </summary>
    public readonly bool Equals(Color other) => r == other.r && g == other.g && b == other.b && a == other.a;

    public override readonly bool Equals(object? obj) => obj is Color other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(r, g, b, a);

    public override readonly string ToString() => $"#{Byte(r):x2}{Byte(g):x2}{Byte(b):x2}{Byte(a):x2}";
}
