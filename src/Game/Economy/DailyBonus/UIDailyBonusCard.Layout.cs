namespace Quorvel.Pinegrove;

public sealed partial class UIDailyBonusCard
{
    public static readonly Vector2 Size = new(238, 317);

    private const float IdleLength = 4.5f;
    private const float TurnLength = 0.25f;

    public override void Build()
    {
        Rect.SizeDelta = Size;
        selectedBg = Kit.Icon(SceneObject, "ray-burst", 560).SceneObject;
        selectedBg.Add<RotateTransform>(static turn => turn.speed = 12);
        var body = Kit.Box(SceneObject, "Body", Size);

        var paper = Kit.Framed(body, Frame.Card with { Scale = 1.25f }, Size, "Face");
        paper.RaycastTarget = false;
        var face = paper.SceneObject;
        objectPreview = Kit.Preview(face, 150);
        image = Kit.Icon(face, (Sprite?)null, 150);
        objectPreview.Rect.AnchoredPosition = image.Rect.AnchoredPosition = new Vector2(0, Size.y / 2 - 126);
        text = Kit.TextAt(face, new TextLook(33, Palette.Title), new Vector2(0, -82), new Vector2(204, 84));
        selectedLine = Kit.InnerLine(face, Palette.Gold);
        var yours = Kit.Ribbon(selectedLine, "Yours!", 400).Ribbon;
        yours.RaycastTarget = false;
        yours.Transform.LocalScale = new Vector3(0.6f, 0.6f, 1);
        yours.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -14));

        var cover = Kit.Box(body, "Cover", Size);
        coverQuestionMarkBlue = Back(cover, "blue");
        coverQuestionMarkOrange = Back(cover, "orange");

        SceneObject.Add<Image>(static touch => touch.Color = Color.Clear);
        button = Kit.Pressable(SceneObject, moves: cover);
        SceneObject.Add<ButtonRest>();
        anim = SceneObject.Add<AnimationPlayer>(static player => player.Add(Idle()).Add(Turn("Turn", 1)).Add(Turn("Turn and grow", 1.1f)));
    }

    /// <summary>A card as it lies on its face.</summary>
    public static SceneObject Back(SceneObject parent, string color)
    {
        var back = Kit.Icon(parent, $"card-back-{color}", Size.y);
        back.Rect.SizeDelta = Size;
        return back.SceneObject;
    }

    /// <summary>Tilts a little now and then, as if it wanted to be taken.</summary>
    private static AnimationClip Idle() => new AnimationClip("Idle", IdleLength, loops: true)
        .Rotate("Body", (0, 0), (0.2f, 4), (0.5f, 0))
        .MoveY("Body", (0, 0), (0.2f, 10), (0.5f, 0))
        .Scale("Body", (0, 1))
        .Show("Face", -1, -1)
        .Show("Cover", 0, float.MaxValue);

    private static AnimationClip Turn(string name, float scale) => new AnimationClip(name, 0.4f)
        .Rotate("Body", (0, 0))
        .MoveY("Body", (0, 0))
        .ScaleX("Body", (0, 1), (0.11f, 0), (TurnLength, 1.06f * scale), (0.4f, scale))
        .ScaleY("Body", (0, 1), (0.11f, 1), (TurnLength, 1.06f * scale), (0.4f, scale))
        .Show("Face", 0.11f, float.MaxValue)
        .Show("Cover", 0, 0.11f);
}
