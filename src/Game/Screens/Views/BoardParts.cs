namespace Quorvel.Pinegrove;

/// <summary>The parts that the scene objects of the board are put together from.</summary>
internal static class BoardParts
{
    /// <summary>Above the neighbours' pictures, so that signs of one object are not covered by another.</summary>
    public const int SignOrder = 100;

    public static SceneObject Part(SceneObject parent, string name, Vector2 place = default, bool active = true) =>
        new(name, parent, active) { Transform = { LocalPosition = place } };

    /// <param name="size">The side of a square that the sprite fills; without one it is as large as it was drawn.</param>
    public static SpriteRenderer Picture(
        SceneObject parent, string name, Sprite sprite, string layer, int order = 0, Vector2 place = default, float? size = null, bool active = true) =>
        Part(parent, name, place, active).Add<SpriteRenderer>(renderer =>
        {
            renderer.Size = size is { } width ? Vector2.One * width : null;
            renderer.Sprite = sprite;
            renderer.SortingLayer = layer;
            renderer.Order = order;
        });

    /// <summary>A place for texts and icons in the world, measured in the units of the drawings. It lets the fingers through.</summary>
    public static SceneObject Sign(SceneObject parent, string name, Vector2 place, Vector2 size, string layer, int order = 0, bool active = true)
    {
        var sign = SceneObject.InCanvas(name, parent, active);
        sign.Rect.SizeDelta = size;
        sign.Add<WorldCanvas>(canvas => (canvas.SortingLayer, canvas.Order) = (layer, order));
        sign.Transform.LocalPosition = place;
        return sign;
    }

    /// <summary>Floats over a thing that waits to be woken.</summary>
    public static SpriteRenderer Asleep(SceneObject parent, string layer) =>
        Picture(parent, "Asleep", Kit.UiSprite("sleep"), layer, place: new Vector2(0.36f, 0.38f), size: 0.55f, active: false);

    /// <summary>Sparks that come and go without end. They rest at first.</summary>
    public static ParticleEmitter Glimmer(SceneObject root, string layer, float rate, Vector2 area, Spread size, Spread lifetime) =>
        Part(root, "Glimmer", active: false).Add<ParticleEmitter>(sparks =>
        {
            sparks.Sprites = [Kit.UiSprite("spark")];
            sparks.Loops = true;
            sparks.Rate = rate;
            sparks.SortingLayer = layer;
            sparks.Area = area;
            sparks.Size = size;
            sparks.Lifetime = lifetime;
            sparks.Growth = new Curve((0, 0), (0.4f, 1), (1, 0));
        });

    public static ParticleEmitter Burst(SceneObject root, string name, int number, Spread speed, Spread size) =>
        Part(root, name).Add<ParticleEmitter>(burst =>
        {
            burst.Burst = number;
            burst.Duration = 0.65f; // until the last of them is gone
            burst.Scatters = true;
            burst.SortingLayer = SortingLayers.Effects;
            burst.Speed = speed;
            burst.Size = size;
            burst.Lifetime = new Spread(0.4f, 0.65f);
            burst.Drag = 4.5f;
            burst.Gravity = 4;
            burst.Spin = new Spread(-240, 240);
            burst.Growth = new Curve((0, 0.6f), (0.15f, 1), (1, 0.7f));
        });

    public static void Play(SceneObject root, AnimationClip clip) => root.Add<AnimationPlayer>(player =>
    {
        player.Add(clip);
        player.StartsWith = clip.Name;
    });
}
