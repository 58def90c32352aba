namespace Hollowmarch.Engine;

/// <summary>The layers in which the world is drawn, from back to front.</summary>
public static class SortingLayers
{
    public const string Background = "Background";
    public const string Ground = "Ground";
    public const string Tiles = "Tiles";
    public const string Shadows = "Shadows";
    public const string Objects = "Objects";
    public const string Fog = "Fog";
    public const string Effects = "Effects";
    public const string UI = "UI";

    /// <summary>What is in the player's hand lies over everything, also over the screens.</summary>
    public const string Dragging = "Dragging";

    public static readonly IReadOnlyList<string> All =
        [Background, Ground, Tiles, Shadows, Objects, Fog, Effects, UI, Dragging];

    /// <summary>Place in the order; an unknown name is an error.</summary>
    internal static int IndexOf(string name)
    {
        for (var i = 0; i < All.Count; i++)
        {
            if (All[i] == name)
                return i;
        }
        throw new ArgumentException($"There is no sorting layer \"{name}\"");
    }
}
