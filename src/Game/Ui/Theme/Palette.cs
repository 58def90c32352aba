namespace Quorvel.Pinegrove;

/// <summary>The colours of the screens. One hue owns one meaning; shadows go towards red-brown, never black.</summary>
public static class Palette
{
    public static readonly Color Ink = Color.FromHex("4a2a1f");
    public static readonly Color WoodLine = Color.FromHex("6b3a24");
    public static readonly Color Title = Color.FromHex("5a3220");
    public static readonly Color Body = Color.FromHex("8a5a3a");
    public static readonly Color PaleText = Color.FromHex("fff3d6");
    public static readonly Color GreyInk = Color.FromHex("6b5f5a");
    public static readonly Color Parchment = Color.FromHex("fbe6bf");
    public static readonly Color Wood = Color.FromHex("cd8547");
    public static readonly Color Go = Color.FromHex("8fd24a");

    /// <summary>What is drawn on parchment for the grey and the blue of some phrases, which are too pale there.</summary>
    public static readonly IReadOnlyDictionary<Color, Color> Readable = new Dictionary<Color, Color>
    {
        [Color.FromHex("91959d")] = Color.FromHex("7a4f33"),
        [Color.FromHex("1078fc")] = Color.FromHex("0b5cc2"),
    };

    /// <summary>Around what was chosen.</summary>
    public static readonly Color Gold = Color.FromHex("ffcf3f");

    /// <summary>Paper for what leads nowhere and pays at once.</summary>
    public static readonly Color Extra = Color.FromHex("ffec9e");

    /// <summary>An amount that has reached its limit.</summary>
    public static readonly Color Full = Color.FromHex("ffd76a");

    /// <summary>A price that is more than the player has.</summary>
    public static readonly Color Missing = Color.FromHex("ff9c86");

    public static readonly Color Glow = Color.FromHex("ffcf7a");

    /// <summary>Covers the scene behind a popup.</summary>
    public static readonly Color Curtain = Color.FromHex("22131f").WithAlpha(0.68f);

    /// <summary>Behind portraits.</summary>
    public static readonly Color Pastel = Color.FromHex("bfe3f2");
}
