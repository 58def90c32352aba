namespace Quorvel.Pinegrove;

/// <summary>Tints what grows on a locked cell, always the same on the same cell.</summary>
public sealed class GrassColor : Behaviour
{
    public List<SpriteRenderer> spriteRenderers = [];
    public List<Color> colors = [];

    /// <summary>What the last cell got.</summary>
    public Color Color { get; private set; } = Color.White;

    public void UpdateColor(Vector2Int cell)
    {
        Color = RandomUtils.RandomElement(colors, cell.x ^ cell.y);
        foreach (var renderer in spriteRenderers)
            renderer.Color = Color;
    }
}
