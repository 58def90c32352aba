using static Quorvel.Pinegrove.BoardParts;

namespace Quorvel.Pinegrove;

/// <summary>Short effects over the board, and texts that rise from it.</summary>
internal static class EffectTemplates
{
    private const string EffectFolder = "Prefabs/VFX/";

    public static void Register()
    {
        Register("MergeFX", BuildMerge);
        Register("FirstFind", BuildFirstFindLight);
        Register("FirstName", static root => root.Add<FoundName>());
        Register("BubbleOpen", BuildBubbleOpen);
        Register("Puff", BuildPuff);
        Register("EnergyMinus", BuildEnergyMinus);
        Templates.Register("FloatingTexts/GenericFloatingText", BuildFloatingText, inCanvas: true);
        Templates.Register("FloatingTexts/New", BuildFoundName, inCanvas: true);
        Templates.Register("FloatingTexts/Answer", static root => BuildLine(root, pivot: -0.8f), inCanvas: true);
        // Above the ribbon that names what somebody speaks of.
        Templates.Register("FloatingTexts/Remark", static root => BuildLine(root, pivot: -1.5f), inCanvas: true);
    }

    private static void Register(string name, Action<SceneObject> build) => Templates.Register(EffectFolder + name, root =>
    {
        build(root);
        root.Add<VFXView>().Measure();
    });

    /// <summary>
    /// A flash, a ring that runs outwards, and bits in the colours of what has been merged. All of it makes way at once,
    /// so that the new thing is seen while it springs up.
    /// </summary>
    private static void BuildMerge(SceneObject root)
    {
        var flash = Picture(root, "Flash", Kit.UiSprite("glow-soft"), SortingLayers.Shadows, SignOrder, size: 2.4f);
        flash.Look = Look.White;
        Picture(root, "Ring", Kit.UiSprite("ring-burst"), SortingLayers.Shadows, SignOrder, size: 2.6f);
        Play(root, new AnimationClip("Burst", 0.4f)
            .Scale("Flash", (0, 0.7f), (0.05f, 1), (0.15f, 1.2f))
            .Alpha("Flash", (0, 1), (0.03f, 0.8f), (0.1f, 0))
            .Scale("Ring", (0, 0.3f), (0.35f, 1))
            .Alpha("Ring", (0, 1), (0.15f, 0.9f), (0.38f, 0)));
        var bits = Burst(root, "Bits", 9, new Spread(4, 7.5f), new Spread(0.3f, 0.46f));
        var sparks = Burst(root, "Sparks", 7, new Spread(3, 6), new Spread(0.2f, 0.4f));
        sparks.Sprites = [Kit.UiSprite("spark")];
        bits.Area = sparks.Area = Vector2.One * EntityService.TileSize;
        root.Add<MergeBits>(fit => fit.bits = bits);
    }

    private static void BuildFirstFindLight(SceneObject root)
    {
        const float end = 1.2f;
        Picture(root, "Rays", Kit.UiSprite("ray-burst"), SortingLayers.Shadows, SignOrder, size: 4.2f);
        var stars = Burst(root, "Stars", 14, new Spread(4, 8), new Spread(0.26f, 0.44f));
        stars.Sprites = [Kit.UiSprite("star-bit"), Kit.UiSprite("spark")];
        Play(root, new AnimationClip("Shine", end)
            .Scale("Rays", (0, 0.3f), (0.3f, 1.1f), (0.45f, 1), (end, 1))
            .Alpha("Rays", (0, 0), (0.15f, 1), (end - 0.5f, 1), (end, 0))
            .Rotate("Rays", (0, 0), (end, 50)));
        root.Add<FoundName>();
    }

    private static void BuildBubbleOpen(SceneObject root)
    {
        Picture(root, "Skin", Resources.LoadSprite("objects@bubble_1").Icon, SortingLayers.Effects, size: EntityService.TileSize);
        Play(root, new AnimationClip("Pop", 0.2f).Scale("Skin", (0, 1), (0.16f, 1.35f)).Alpha("Skin", (0, 0.9f), (0.16f, 0)));
        Burst(root, "Drops", 9, new Spread(1.6f, 3), new Spread(0.14f, 0.26f)).Sprites = [Kit.UiSprite("drop-bit"), Kit.UiSprite("spark")];
    }

    private static void BuildPuff(SceneObject root)
    {
        var smoke = Burst(root, "Smoke", 7, new Spread(1.5f, 3), new Spread(0.3f, 0.5f));
        smoke.Sprites = [Kit.UiSprite("smoke-bit")];
        smoke.Area = Vector2.One * (EntityService.TileSize / 2);
        smoke.Lifetime = new Spread(0.25f, 0.4f);
        smoke.Gravity = 0;
    }

    private static void BuildEnergyMinus(SceneObject root)
    {
        var sign = Sign(root, "Sign", new Vector2(0, 0.5f), new Vector2(120, 50), SortingLayers.UI);
        sign.Add<CanvasGroup>();
        Kit.Text(sign, TextLook.Number, "-<sprite name=\"energy_2\">");
        Play(root, new AnimationClip("Rise", 0.7f).MoveY("Sign", (0, 0.45f), (0.7f, 1.1f)).Alpha("Sign", (0, 1), (0.45f, 1), (0.7f, 0)));
    }

    private static void BuildFloatingText(SceneObject root)
    {
        root.Rect.SizeDelta = new Vector2(0, 100);
        root.Rect.Pivot = new Vector2(0.5f, -0.5f); // above what it speaks of
        root.Add<CanvasGroup>();
        var text = root.Add<Label>(static words => words.Wrap = false);
        root.Add<BaseFloatingText>(floating => floating.text = text);
    }

    /// <summary>Stands above the thing, on a small ribbon.</summary>
    private static void BuildFoundName(SceneObject root)
    {
        var (ribbon, words) = Kit.Ribbon(root, "");
        AddPlate(root, ribbon, words, ends: 105, size: 0.42f, pivot: 0);
    }

    /// <summary>An answer stands above the thing or the cell that it speaks of.</summary>
    private static void BuildLine(SceneObject root, float pivot)
    {
        var plate = Kit.Framed(root, Frame.Pill, new Vector2(0, 84));
        var words = Kit.Text(plate.SceneObject, TextLook.Outlined(35));
        words.Rect.Stretch(bottom: 6);
        AddPlate(root, plate, words, ends: 36, size: 1, pivot);
    }

    private static void AddPlate(SceneObject root, Image plate, Label words, float ends, float size, float pivot)
    {
        root.Rect.Pivot = new Vector2(0.5f, pivot);
        root.Rect.SizeDelta = plate.Rect.SizeDelta;
        plate.Rect.Stretch();
        root.Add<CanvasGroup>(static group => group.BlocksRaycasts = false);
        root.Add<PlateText>(floating =>
            (floating.plate, floating.text, floating.ends, floating.size, floating.translation) = (plate.SceneObject, words, ends, size, 0));
    }
}
