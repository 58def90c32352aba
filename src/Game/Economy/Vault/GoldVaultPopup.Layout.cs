namespace Quorvel.Pinegrove;

public sealed partial class GoldVaultPopup
{
    private const float BarWidth = 680;
    private const float Size = 410;

    public override void Build()
    {
        var frame = Frame("Gold Vault", new Vector2(960, 1200));
        var panel = frame.Panel.SceneObject;
        var vault = Kit.Box(panel, "Vault", new Vector2(Size, Size));
        vault.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -330));
        vault.SetAsFirstSibling();
        openVault = Kit.Box(vault, "Happy");
        Kit.Icon(openVault, "ray-burst", 760).SceneObject.Add<RotateTransform>(static turn => turn.speed = 12);
        Kit.Icon(openVault, "vault-happy", Size);
        closedVault = Kit.Box(vault, "Asleep");
        Kit.Icon(closedVault, "vault-asleep", Size);
        Kit.Icon(closedVault, "sleep", 110).Rect.AnchoredPosition = new Vector2(165, 195);
        anim = vault.Add<AnimationPlayer>(static player => player.Add(Hop()).Add(Breathe()));

        description = Kit.Text(panel, TextLook.Body with { Color = Palette.Title });
        description.Rect.SizeDelta = new Vector2(800, 110);
        description.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -615));
        var bar = Kit.Bar(panel, BarWidth, 66);
        Pinegrove.Frame.OrangeFill.ApplyTo(bar.Fill);
        bar.Slider.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -749));
        (progression, progressionText) = bar;
        // Where the fill may end: its round ends take some of the bar, however little it holds.
        var (start, edge) = (bar.Slider.SmallestFill, ((RectTransform)bar.Fill.Rect.Parent!).OffsetMin.x);
        var marks = Kit.Box(panel, "Checkpoints", new Vector2(BarWidth - start - 2 * edge, 60));
        marks.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(start / 2, -812));
        checkpoints = marks.Add<ListController>(static list => list.elementTemplate = UIGoldVaultCheckpoint.Build);
        buyButton = frame.FootButton(ButtonColor.Orange);
    }

    /// <summary>Hops now and then, and lands softly.</summary>
    private static AnimationClip Hop() => new AnimationClip("Open", 3, loops: true)
        .MoveY("vault-happy", (0, 0), (0.15f, 14), (0.3f, 0))
        .ScaleX("vault-happy", (0, 1), (0.3f, 1), (0.37f, 1.06f), (0.45f, 0.98f), (0.54f, 1))
        .ScaleY("vault-happy", (0, 1), (0.3f, 1), (0.37f, 0.94f), (0.45f, 1.03f), (0.54f, 1));

    private static AnimationClip Breathe() => new AnimationClip("Closed", 3.2f, loops: true)
        .Scale("vault-asleep", (0, 1), (1.6f, 1.03f), (3.2f, 1));
}
