using static Quorvel.Pinegrove.BoardParts;

namespace Quorvel.Pinegrove;

/// <summary>
/// The frame that all objects share. Leaning, hinting, collecting, tapping and landing each move a part of their own,
/// one inside the other, so that they never undo one another.
/// </summary>
internal static class CampObjectTemplate
{
    private static readonly Curve HintPulse = new((0, 1), (0.14f, 1.22f), (0.28f, 0.94f), (0.42f, 1.14f), (0.6f, 1));
    private static readonly Curve ReadyPulse = new((0, 1), (0.12f, 1.12f), (0.26f, 0.96f), (0.4f, 1));

    public static void Build(SceneObject root)
    {
        var middle = Part(root, "Middle");
        var container = Part(middle, "Object");
        var row = container.Add<SortingGroup>();
        var feet = Part(container, "Feet");
        var ready = Part(feet, "Ready");
        var tapped = Part(ready, "Tapped");
        var held = Part(tapped, "Held");
        var picture = Part(held, "Picture");
        feet.Add<MergeHintController>(static hint => (hint.curve, hint.cooldownUntilNextAnimation) = (HintPulse, 2));
        var warmth = Picture(ready, "Warmth", Kit.UiSprite("glow-soft"), SortingLayers.Objects, -SignOrder, active: false);
        (warmth.Color, warmth.Size) = (Palette.Glow, Vector2.One * 2);
        ready.Add<GeneratorViewController>(generator =>
        {
            generator.curve = ReadyPulse;
            generator.cooldownUntilNextAnimation = 7;
            generator.hasObject = () => warmth.SceneObject.SetActive(true);
            generator.doesntHaveObject = () => warmth.SceneObject.SetActive(false);
        });
        held.Add<HoldAnimation>(hold => hold.pictureParent = picture);

        Picture(picture, "Wanted", Kit.UiSprite("icon-tick"), SortingLayers.Effects, place: new Vector2(0.4f, -0.36f), size: 0.42f, active: false)
            .SceneObject.Add<GeneratorRequirementTickViewController>();

        BuildHighlight(root, container);
        BuildSpeech(root);
        Picture(root, "Feeding", Kit.UiSprite("highlight-cell-go"), SortingLayers.Shadows, active: false).SceneObject.Add<FeedHighlightViewController>();

        root.Add<Collider>();
        root.Add<PossibleMergeViewController>(lean => lean.objectContainer = container);
        root.Add<PossibleSwapViewController>(aside => aside.objectContainer = container);
        root.Add<TapAnimation>(tap => tap.objectContainer = tapped);
        root.Add<DeadObjectViewController>(dead => (dead.deadColor, dead.deadObject) = (root.Add<DeadColor>(), Asleep(picture, SortingLayers.Effects).SceneObject));
        var dragging = root.Add<SortingGroup>(group => group.SortingLayer = SortingLayers.Dragging);
        dragging.Enabled = false;
        root.Add<CampObjectViewController>(view =>
        {
            view.middle = middle;
            view.objectContainer = container;
            view.feet = feet;
            view.pictureParent = picture;
            view.draggingSortingGroup = dragging;
            view.rowSortingGroup = row;
            BuildPortal(view);
        });
    }

    private static void BuildHighlight(SceneObject root, SceneObject container) => root.Add<HighlightViewController>(highlight =>
    {
        highlight.objectContainer = container;
        highlight.highlightContainer = Part(root, "Highlight", active: false);
        highlight.normalHighlight = Frame("Normal");
        highlight.normalHighlight.Color = Palette.Gold;
        highlight.interactableHighlight = Frame("Interactable");
        highlight.blockedHighlight = Frame("Blocked");
        highlight.blockedHighlight.Alpha = 0.6f;
        highlight.crown = Picture(highlight.blockedHighlight.SceneObject, "Crown", Kit.UiSprite("mark-best"), SortingLayers.Effects,
            place: new Vector2(-0.42f, 0.46f), size: 0.36f).SceneObject;

        SpriteRenderer Frame(string name) =>
            Picture(highlight.highlightContainer, name, Kit.UiSprite("highlight-cell"), SortingLayers.Shadows, SignOrder, active: false);
    });

    private static void BuildSpeech(SceneObject root) => root.Add<HintViewController>(hint =>
    {
        const float scale = 0.66f;
        const float overlap = 16.5f * scale;
        hint.hintObject = Part(root, "Speech", active: false);
        var sign = Sign(hint.hintObject, "Sign", Vector2.Zero, default, SortingLayers.UI);
        hint.frame = sign.Rect;
        hint.frame.Pivot = new Vector2(0.5f, 0);
        var frame = Kit.Framed(sign, Frame.Speech with { Scale = scale }, default, "Bubble");
        frame.RaycastTarget = false;
        frame.Rect.Stretch(bottom: 64 * scale - overlap);
        var tail = Kit.Icon(sign, Kit.UiSprite("bubble-tail"), 0, "Tail");
        tail.Rect.PlaceAt(new Vector2(0.5f, 0), tail.Sprite!.PixelSize * scale, new Vector2(HintViewController.TailPlace, 0));
        hint.tail = tail.SceneObject;
        hint.hintText = Kit.Text(frame.SceneObject, TextLook.Note with { Size = 26 });
        hint.hintText.Rect.Stretch(left: 8, bottom: 9, right: 8, top: 6);
    });

    private static void BuildPortal(CampObjectViewController view)
    {
        const float height = CampObjectViewController.PortalHeight;
        var portal = view.portalContainer = Part(view.middle, "Portal", active: false);
        var ring = Picture(portal, "Ring", Kit.UiSprite("portal"), SortingLayers.Objects, -SignOrder, new Vector2(0, height), active: false);
        ring.Size = new Vector2(1.7f, 1.06f);
        // What is above the ring has not come out of it yet.
        Part(portal, "Beyond", new Vector2(0, height + 1.5f)).Add<SpriteMask>(mask =>
            (mask.Sprite, mask.Size) = (Resources.LoadSprite("tiles@grass-a"), new Vector2(4, 3)));
        view.distortionSprite = Part(portal, "Air", new Vector2(0, height)).Add<Distortion>(distortion => distortion.SortingLayer = SortingLayers.Effects);
        view.portalMaskParent = view.middle.Transform;
        view.portalAsset = ring.Transform;
    }
}
