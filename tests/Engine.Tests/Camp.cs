namespace Hollowmarch.Engine.Tests;

/// <summary>A small camp of real pictures, for looking at and for measuring.</summary>
internal static class Camp
{
    public const float Cell = 1.25f;

    private static readonly string[] Things =
    [
        "berries_1", "campfire_2", "firewood_2", "berries_4", "chest_1", "firewood_4", "coin_1", "pottery_3", "lantern_4",
        "tree_1", "berries_6", "stone_3", "fish_5", "wheel_3", "flower_4", "home_2", "gem_1", "firewood_6",
    ];

    public static WorldCamera Camera(float size = 8.33f) => new SceneObject("Camera").Add<WorldCamera>(c => c.Size = size);

    /// <summary>A field of grass with a thing on about every second cell.</summary>
    public static SceneObject Board(int columns, int rows)
    {
        var board = new SceneObject("Board");
        board.Transform.LocalPosition = new Vector3(-(columns - 1) * Cell / 2, -(rows - 1) * Cell / 2);
        for (var row = rows - 1; row >= 0; row--)
        {
            for (var column = 0; column < columns; column++)
            {
                Add(board, (column + row) % 2 == 0 ? "tiles@grass-a" : "tiles@grass-b", column, row, SortingLayers.Tiles);
                if ((column * 7 + row * 3) % 5 < 3)
                    Add(board, $"objects@{Things[(column * 5 + row * 11) % Things.Length]}", column, row, SortingLayers.Objects);
            }
        }
        for (var column = 0; column < columns; column++)
            Add(board, "tiles@edge", column, -0.875f, SortingLayers.Ground);
        return board;
    }

    public static SpriteRenderer Add(SceneObject? parent, string sprite, float column, float row, string layer)
    {
        var thing = new SceneObject(sprite, parent);
        thing.Transform.LocalPosition = new Vector3(column * Cell, row * Cell);
        return thing.Add<SpriteRenderer>(renderer =>
        {
            renderer.Sprite = Resources.LoadSprite(sprite);
            renderer.SortingLayer = layer;
        });
    }
}
