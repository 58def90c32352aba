namespace Quorvel.Pinegrove;

/// <summary>The villager who has to be helped before a land opens looks out of its mist.</summary>
public sealed class VillagerSign : Behaviour
{
    private const float Size = 104;
    private const float PopTime = 0.4f;

    public Image face = null!;

    public static void Build(SceneObject root)
    {
        var picture = Kit.Portrait(root, null, Size);
        root.Add<VillagerSign>(sign => sign.face = picture);
    }

    public void Show(string actorId)
    {
        face.Sprite = ActorData.GetActorData(actorId).sprite;
        Tween.CancelAll(SceneObject);
        Transform.LocalScale = Vector3.Zero;
        Tween.Scale(SceneObject, 1, PopTime).Ease(Easing.Functions.BackEaseOut);
    }
}
