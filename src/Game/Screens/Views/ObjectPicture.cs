namespace Quorvel.Pinegrove;

/// <summary>The drawn picture of a board object. It can be lifted off its shadow.</summary>
public sealed class ObjectPicture : Behaviour
{
    private const float Height = 0.2f;
    private const float Growth = 0.17f;
    private const float ShadowFading = 0.5f;

    public SpriteRenderer body = null!;
    public SpriteRenderer shadow = null!;

    private Sprite whole = null!;

    /// <param name="height">0 stands on the ground, 1 is held in the hand.</param>
    public void Lift(float height)
    {
        var isLifted = height > 0;
        body.Sprite = isLifted ? whole.Icon : whole;
        body.Transform.LocalPosition = new Vector3(0, Height * height);
        body.Transform.LocalScale = Vector3.One * (1 + Growth * height);
        shadow.SceneObject.SetActive(isLifted);
        shadow.Alpha = 1 - ShadowFading * height;
    }

    /// <summary>Another drawing of the same thing, such as a chest that has been opened.</summary>
    public void Redraw(Sprite sprite)
    {
        whole = sprite;
        Lift(0);
    }

    protected override void OnAwake() => whole = body.Sprite!;

    protected override void OnEnabled() => Lift(0);
}
