using static Quorvel.Pinegrove.BoardParts;

namespace Quorvel.Pinegrove;

/// <summary>The ground of the board, the mist over it, and the signs of lands for sale.</summary>
internal static class TileTemplates
{
    /// <summary>Height of the soil that shows below the last row.</summary>
    private const float EdgeHeight = 96 / Sprite.PixelsPerUnit;

    private static readonly List<Color> MistColors = [Color.White];
    private static readonly List<Color> DuskMistColors = [Color.FromHex("cdc8ee")];
    private static readonly List<Color> PremiumMistColors = [Color.FromHex("fff1dc")];

    /// <summary>The picture of one kind of ground. Its family may have its own edge.</summary>
    public static void BuildGround(SceneObject root, string name)
    {
        var family = name.Split('-')[0];
        root.Add<CampTile>(ground =>
        {
            ground.tile = Picture(root, "Ground", Resources.LoadSprite($"tiles@{name}"), SortingLayers.Tiles).SceneObject;
            var drop = new Vector2(0, -(EntityService.TileSize + EdgeHeight) / 2);
            ground.bottom = Picture(root, "Soil", OfFamily(family, "edge"), SortingLayers.Ground, place: drop).SceneObject;
            if (family != "planks")
                BuildEnds(root, ground, OfFamily(family, "edge-end"));
            if (family is not ("bank" or "planks"))
                BuildSides(root, ground);
            ground.isDusk = family is "bank" or "planks";
            ground.mistColors = ground.isDusk ? DuskMistColors : MistColors;
        });
    }

    /// <summary>The soil is worn round where it ends beside open country.</summary>
    private static void BuildEnds(SceneObject root, CampTile ground, Sprite end)
    {
        var place = new Vector2(EntityService.TileSize + end.Size.x, -(EntityService.TileSize + EdgeHeight)) / 2;
        ground.bottomRight = Picture(root, "RightEnd", end, SortingLayers.Ground, place: place).SceneObject;
        ground.bottomLeft = Picture(root, "LeftEnd", end, SortingLayers.Ground, place: place with { x = -place.x }).SceneObject;
        ground.bottomLeft.Transform.LocalScale = new Vector3(-1, 1, 1);
    }

    /// <summary>Turf that hangs over the other edges of the board.</summary>
    private static void BuildSides(SceneObject root, CampTile ground)
    {
        const float reach = (128 + 24) / 2 / Sprite.PixelsPerUnit;
        var side = Resources.LoadSprite("tiles@edge-side");
        ground.right = Picture(root, "Right", side, SortingLayers.Ground, place: new Vector2(reach, 0)).SceneObject;
        ground.left = Picture(root, "Left", side, SortingLayers.Ground, place: new Vector2(-reach, 0)).SceneObject;
        ground.left.Transform.LocalScale = new Vector3(-1, 1, 1);
        ground.top = Picture(root, "Top", Resources.LoadSprite("tiles@edge-top"), SortingLayers.Ground, place: new Vector2(0, reach)).SceneObject;
    }

    private static Sprite OfFamily(string family, string part) =>
        Resources.LoadSprite(Resources.FindFile($"Art/tiles/{family}-{part}.svg") != null ? $"tiles@{family}-{part}" : $"tiles@{part}");

    public static void BuildCell(SceneObject root) => root.Add<TileViewController>(view =>
    {
        view.normalGrassContainer = BuildMist(root, "Mist", MistColors);
        view.premiumGrassContainer = BuildMist(root, "PremiumMist", PremiumMistColors);
        view.uiContainer = Sign(root, "Texts", Vector2.Zero, new Vector2(128, 128), SortingLayers.Fog, active: false);
        var locked = Kit.Icon(view.uiContainer, "icon-talk-mist", 48);
        locked.Rect.AnchoredPosition = new Vector2(0, -40);
        locked.Alpha = 0.85f;
        view.lockImage = locked.SceneObject;
        view.unlockLevelText = Kit.Text(view.lockImage, new TextLook(26, Color.White));
        view.unlockLevelText.Rect.Stretch(bottom: 5);
        view.plate = Kit.Framed(view.uiContainer, Frame.Pill, default);
        view.plate.RaycastTarget = false;
        view.rest = view.plate.SceneObject.Add<ButtonRest>(static rest => rest.whenShown = 0);
        view.tapToBuyText = Kit.Text(view.plate.SceneObject, TextLook.Outlined(33));
        view.collider = root.Add<Collider>(static box => box.Size = Vector2.One * EntityService.TileSize);
        view.collider.Enabled = false;
        view.unlockableTileParticle = BuildGlimmer(root);
        view.unlockedTileParticle = BuildLifting(root, "Lifting", "tiles@mist-swell-b", 6);
        view.unlockedPremiumTileParticle = BuildLifting(root, "PremiumLifting", "ui@star-bit", 3);
    });

    /// <summary>The board that offers a land, standing in its mist with the land's name below.</summary>
    public static void BuildPremiumLand(SceneObject root) => root.Add<PremiumLandViewController>(view =>
    {
        view.sign = Sign(root, "Sign", Vector2.Zero, new Vector2(340, 276), SortingLayers.Fog, SignOrder);
        // Both sway about the foot of the post.
        var board = Kit.Box(view.sign, "Board");
        board.Rect.AnchoredPosition = new Vector2(0, -90);
        var picture = Kit.Icon(board, "sign-land", 190);
        picture.Rect.AnchoredPosition = new Vector2(0, 90);
        picture.RaycastTarget = true;
        var plate = Kit.Framed(board, Frame.NamePlate, new Vector2(340, 86));
        view.nameText = Kit.Text(plate.SceneObject, TextLook.Outlined(40));
        view.nameText.Rect.Stretch(left: 44, bottom: 8, right: 44);
        board.Add<AnimationPlayer>(static sway =>
            sway.Add(new AnimationClip("Sway", 4.8f, loops: true).Rotate("", (0, -2), (2.4f, 2), (4.8f, -2))).StartsWith = "Sway");
        view.unlockButton = Kit.Pressable(board);
    });

    private static GrassColor BuildMist(SceneObject root, string name, List<Color> colors)
    {
        var mist = Part(root, name, active: false);
        var view = mist.Add<Mist>(view =>
        {
            view.cover = BuildPart();
            view.skirt = BuildPart();
            view.detail = Picture(mist, "Detail", Resources.LoadSprite("tiles@mist-thin-a"), SortingLayers.Shadows);
            view.drift = view.detail.SceneObject.Add<DriftingWisp>();
            view.hint = Picture(mist, "Hint", Resources.LoadSprite("tiles@mist-thin-a"), SortingLayers.Shadows);
            view.asleep = Asleep(mist, SortingLayers.Shadows);
        });
        var tint = mist.Add<GrassColor>(grass =>
            (grass.spriteRenderers, grass.colors) = ([view.cover.edge, view.cover.body, view.skirt.edge, view.skirt.body], colors));
        tint.UpdateColor(Vector2Int.Zero);
        return tint;

        MistPart BuildPart() => new(
            Picture(mist, "Edge", Resources.LoadSprite("tiles@mist-a-edge"), SortingLayers.Shadows),
            Picture(mist, "Body", Resources.LoadSprite("tiles@mist-a"), SortingLayers.Shadows));
    }

    private static SceneObject BuildGlimmer(SceneObject root)
    {
        var sparks = Glimmer(root, SortingLayers.Fog, 1.5f, Vector2.One, new Spread(0.15f, 0.3f), new Spread(0.7f, 1.1f));
        sparks.Speed = new Spread(0.1f, 0.25f);
        sparks.Direction = new Spread(70, 110);
        return sparks.SceneObject;
    }

    private static SceneObject BuildLifting(SceneObject root, string name, string bit, int number)
    {
        var lifting = Part(root, name, active: false);
        var wisps = Part(lifting, "Wisps", active: false);
        wisps.Add<ParticleEmitter>(emitter =>
        {
            emitter.Sprites = [Resources.LoadSprite(bit)];
            emitter.Burst = number;
            emitter.Duration = 0;
            emitter.SortingLayer = SortingLayers.Fog;
            emitter.Area = new Vector2(0.9f, 0.6f);
            emitter.Size = new Spread(0.45f, 0.8f);
            emitter.Lifetime = new Spread(0.4f, 0.7f);
            emitter.Speed = new Spread(1.2f, 2.4f);
            emitter.Direction = new Spread(0, 360);
            emitter.Drag = 1.5f;
        });
        lifting.Add<LiftingMist>(lift =>
        {
            lift.cloud = Layer("Cloud", 0);
            lift.clearing = Layer("Clearing", 1);
            lift.wisps = wisps;
        });
        return lifting;

        SpriteRenderer Layer(string part, int order) => Picture(lifting, part, Resources.LoadSprite("tiles@mist-a"), SortingLayers.Fog, order);
    }
}
