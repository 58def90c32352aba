namespace Hollowmarch.Engine;

/// <summary>
/// A rehearsed movement: tracks that each change one property of the player's object or of one below it. Properties
/// without a track are left as they are. A clip holds no state, so any number of players can share it.
/// </summary>
/// <param name="length">In seconds.</param>
public sealed class AnimationClip(string name, float length, bool loops = false)
{
    private readonly List<Track> tracks = [];

    public string Name { get; } = name;

    public float Length { get; } = length;

    public bool Loops { get; } = loops;

    internal IReadOnlyList<Track> Tracks => tracks;

    /// <param name="path">Name of an object below the player's, at any depth; "" is the player's own object.</param>
    public AnimationClip Scale(string path, params ReadOnlySpan<(float Time, float Value)> keys) =>
        Add(path, keys, static o => o.Transform.LocalScale.x, static (o, value) => o.Transform.LocalScale = Vector3.One * value);

    public AnimationClip ScaleX(string path, params ReadOnlySpan<(float Time, float Value)> keys) =>
        Add(path, keys, static o => o.Transform.LocalScale.x, static (o, value) => o.Transform.LocalScale = new Vector3(value, o.Transform.LocalScale.y, 1));

    public AnimationClip ScaleY(string path, params ReadOnlySpan<(float Time, float Value)> keys) =>
        Add(path, keys, static o => o.Transform.LocalScale.y, static (o, value) => o.Transform.LocalScale = new Vector3(o.Transform.LocalScale.x, value, 1));

    /// <summary>Moves sideways. In a canvas the values are distances from the anchor.</summary>
    public AnimationClip MoveX(string path, params ReadOnlySpan<(float Time, float Value)> keys) =>
        Add(path, keys, static o => PlaceOf(o).x, static (o, value) => SetPlace(o, new Vector2(value, PlaceOf(o).y)));

    public AnimationClip MoveY(string path, params ReadOnlySpan<(float Time, float Value)> keys) =>
        Add(path, keys, static o => PlaceOf(o).y, static (o, value) => SetPlace(o, new Vector2(PlaceOf(o).x, value)));

    /// <summary>Turns; degrees, counter-clockwise.</summary>
    public AnimationClip Rotate(string path, params ReadOnlySpan<(float Time, float Value)> keys) =>
        Add(path, keys, static o => o.Transform.Rotation, static (o, value) => o.Transform.Rotation = value);

    /// <summary>Fades the object's first part that can be faded.</summary>
    public AnimationClip Alpha(string path, params ReadOnlySpan<(float Time, float Value)> keys) =>
        Add(path, keys, static o => o.Get<IFading>()?.Alpha ?? 1, static (o, value) =>
        {
            if (o.Get<IFading>() is { } fading)
                fading.Alpha = value;
        });

    /// <summary>Shows the object in one span of the clip and hides it before and after.</summary>
    public AnimationClip Show(string path, float from, float until) =>
        Add(new Track(path, time => time >= from && time < until ? 1 : 0, static o => o.ActiveSelf ? 1 : 0, static (o, value) => o.SetActive(value >= 0.5f), Blends: false));

    /// <summary>A track for a property of your own.</summary>
    public AnimationClip Add(string path, ReadOnlySpan<(float Time, float Value)> keys, Func<SceneObject, float> read, Action<SceneObject, float> write) =>
        Add(new Track(path, new Curve(keys).At, read, write, Blends: true));

    private AnimationClip Add(Track track)
    {
        tracks.Add(track);
        return this;
    }

    private static Vector2 PlaceOf(SceneObject o) => o.Transform is RectTransform rect ? rect.AnchoredPosition : o.Transform.LocalPosition;

    private static void SetPlace(SceneObject o, Vector2 place)
    {
        if (o.Transform is RectTransform rect)
            rect.AnchoredPosition = place;
        else
            o.Transform.LocalPosition = new Vector3(place.x, place.y, o.Transform.LocalPosition.z);
    }

    internal sealed record Track(string Path, Func<float, float> ValueAt, Func<SceneObject, float> Read, Action<SceneObject, float> Write, bool Blends);
}
