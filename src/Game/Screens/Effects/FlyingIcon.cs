namespace Quorvel.Pinegrove;

/// <summary>How an icon sets out on its flight.</summary>
public sealed class FlyingIcon : Behaviour, FloatingImageManager.IFloatingImageView
{
    /// <summary>
    /// Grows out of the air and stays up there until the icon is under way, so that it does not hide what has just
    /// appeared at its start.
    /// </summary>
    public static readonly AnimationClip Rise = new AnimationClip("Rise", 0.4f)
        .Scale("Picture", (0, 0), (0.05f, 0.5f), (0.15f, 1.1f), (0.2f, 1))
        .MoveY("Picture", (0, 100), (0.2f, 100), (0.4f, 0));

    /// <summary>Takes over from the thing that the player has just collected: at its place and as large.</summary>
    private static readonly AnimationClip Pop = new AnimationClip("Pop", 0.25f)
        .Scale("Picture", (0, 1.5f), (0.06f, 1.7f), (0.25f, 1))
        .MoveY("Picture", (0, 0));

    private AnimationPlayer player = null!;

    public string picture = "";

    /// <param name="metadata">One of the ways above; by default the icon pops up.</param>
    public void Init(object? metadata) => player.StartsWith = (metadata as AnimationClip ?? Pop).Name;

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(90, 90);
        Kit.Icon(SceneObject, Kit.ObjectSprite(picture), 90, "Picture");
        player = SceneObject.Add<AnimationPlayer>(static player => player.Add(Rise).Add(Pop));
    }
}
