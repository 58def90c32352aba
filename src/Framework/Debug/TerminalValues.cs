using System.Globalization;

namespace Quorvel.Framework;

/// <summary>What one can write for the parameters and properties of the console.</summary>
internal static class TerminalValues
{
    public static string NameOf(Type type) =>
        type == typeof(string) ? "text"
        : type == typeof(int) ? "int"
        : type == typeof(float) ? "float"
        : type == typeof(bool) ? "bool"
        : type.Name;

    /// <summary>Fractions are written as the player's system writes them. No clock or counter can work with endless ones.</summary>
    public static bool TryParse(string text, Type type, out object? value)
    {
        value = null;
        if (type == typeof(string))
            value = text;
        else if (type == typeof(int) && int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
            value = number;
        else if (type == typeof(float) && float.TryParse(text, NumberStyles.Float, CultureInfo.CurrentCulture, out var fraction) && float.IsFinite(fraction))
            value = fraction;
        else if (type == typeof(bool) && bool.TryParse(text, out var isOn))
            value = isOn;
        else if (type.IsEnum && Enum.TryParse(type, text, out var member) && Enum.IsDefined(type, member))
            value = member;
        return value != null;
    }
}
