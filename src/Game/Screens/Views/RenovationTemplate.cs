/*
 * Builds the parts of a house renovation under the root, and the clips that play it. Add lays out
 * the old house, scaffold, Bram, hammers and blows; its local functions add dust, quilt and
 * reveal, each making its parts and then appending their tracks to the one Renovation clip. Tracks
 * find parts by name, so the names must agree; Body is the picture that ObjectTemplate.Build makes
 * before it calls Add. Pose makes the still clips for before and after, and the
 * RenovationAnimationController receives all three by name.
 */
using Quorvel.Pinegrove.Renovation;
using static Quorvel.Pinegrove.BoardParts;

namespace Quorvel.Pinegrove;

/// <summary>Bram and his hammers behind a scaffold, a quilt over all of it, and then the new house.</summary>
internal static class RenovationTemplate
{
    /// <summary>
    /// Seconds on the clip's clock, which must keep rising from ScaffoldUp through QuiltFalls,
    /// QuiltLies and Revealed to RenovationTime. Keys written as bare numbers between them, such as
    /// 1.12, 1.95 or 2.3, do not move along when one of these changes.
    /// </summary>
    private const float ScaffoldUp = 0.25f;
    private const float QuiltFalls = 1;
    private const float QuiltLies = 1.25f;
    private const float Revealed = 1.8f;
    private const float RenovationTime = 2.6f;
    /// <summary>
    /// Five blows of 0.15 seconds, begun at 0.25, end at 1.0, just as the quilt falls. A sixth
    /// would put the last keys of Shaking after its closing key at QuiltFalls.
    /// </summary>
    private const int Blows = 5;
    private const float BlowTime = 0.15f;

    /// <summary>What each house was before.</summary>
    public static readonly Dictionary<string, string> FormerHouses = new()
    {
        ["home_3"] = "home_2",
        ["home_4"] = "home_3",
        ["home_5"] = "home_4",
    };

    public static void Add(SceneObject root, string former, int level)
    {
        const float house = 2 * EntityService.TileSize;
        const float ground = -0.42f * house;
        var old = Resources.LoadSprite($"objects@{former}");
        // A drawing narrower than 0.7 of the house is enlarged to that size; a wider one keeps its
        // own.
        Picture(root, "Before", old, SortingLayers.Objects, size: MathF.Max(old.Size.x, house * 0.7f), active: false);

        Standing("Bram", Resources.LoadSprite("actors@bram_portrait"), 0.32f, 1, new Vector2(-0.29f, 0.56f));
        Standing("Scaffold", Resources.LoadSprite("objects@scaffold"), 1.06f, 2, Vector2.Zero);
        // The old house and the scaffold vanish at 1.25, when the quilt has already landed, and
        // Body appears at 1.8, so the quilt hides the exchange. The end time 9 lies past the
        // clip's 2.6 seconds, which keeps Body in sight to the end.
        var clip = new AnimationClip("Renovation", RenovationTime)
            .Show("Before", 0, QuiltLies)
            .Show("Body", Revealed, 9)
            .MoveX("Before", Shaking())
            .Show("Scaffold", 0, QuiltLies)
            .ScaleY("Scaffold", (0, 0), (0.16f, 1.1f), (ScaffoldUp, 1))
            .Show("Bram", 0.1f, QuiltLies)
            .ScaleY("Bram", (0.1f, 0), (0.24f, 1.15f), (0.32f, 1))
            .Scale("Body", (Revealed, 0.6f), (1.95f, 1.14f), (2.08f, 0.97f), (2.2f, 1));

        for (var side = -1; side <= 1; side += 2)
        {
            var hammer = side < 0 ? "HammerLeft" : "HammerRight";
            // The right hammer starts one blow later, at 0.4 instead of 0.25, so the two strike in
            // turn.
            var first = side < 0 ? 0 : BlowTime;
            Picture(root, hammer, Kit.UiSprite("hammer"), SortingLayers.Objects, 3, new Vector2(side * 0.46f, 0.02f) * house, house * 0.29f, active: false);
            // Five swings need six keys. The angle changes between 35 and -35 degrees, mirrored by
            // side.
            clip.Show(hammer, ScaffoldUp, QuiltFalls + 0.1f)
                .Rotate(hammer, [.. Enumerable.Range(0, Blows + 1).Select(i => (ScaffoldUp + first + i * BlowTime, side * (i % 2 == 0 ? 35f : -35f)))]);
        }
        // Each blow is a part of its own because each is shown at its own moment: blow 3 at 0.25 +
        // 3 * 0.15 = 0.7, on the right. Blows 0, 2 and 4, on the left, also carry the sound.
        for (var i = 0; i < Blows; i++)
        {
            var name = $"Blow{i}";
            var chips = Burst(root, name, 5, new Spread(2, 4), new Spread(0.18f, 0.34f));
            chips.Sprites = [Kit.UiSprite("chip-bit"), Kit.UiSprite("spark")];
            chips.Transform.LocalPosition = new Vector2((i % 2 == 0 ? -0.4f : 0.4f) * house, 0);
            chips.SceneObject.SetActive(false);
            if (i % 2 == 0)
                Kit.Sound(chips.SceneObject, Constants.Audio.Clip.OBJECT_PLACED);
            clip.Show(name, ScaffoldUp + i * BlowTime, QuiltLies + 0.5f);
        }

        AddDust(clip);
        AddQuilt(clip);
        AddReveal(clip);
        root.Add<AnimationPlayer>(player => player.Add(clip).Add(Pose("Former", "Before")).Add(Pose("Renovated", "Body")));
        // The level below rests in the pose of the former house; the level itself has the whole
        // clip as its intro and then rests in the pose of the new one.
        root.Add<RenovationAnimationController>(renovation =>
            renovation.levels =
        [
            new LevelData { level = level - 1, idleAnimation = "Former" },
            new LevelData { level = level, introAnimation = clip.Name, idleAnimation = "Renovated" },
        ]);

        // Grows from the ground, so its own middle is at its foot.
        void Standing(string name, Sprite sprite, float size, int order, Vector2 place)
        {
            var foot = Part(root, name, new Vector2(place.x * house, ground + place.y * house), active: false);
            // The foot lies 0.42 of a house below the root and the picture is raised by 0.42 of
            // its size, so size 1 at place zero is centred on the root.
            var picture = Picture(foot, "Picture", sprite, SortingLayers.Objects, order, new Vector2(0, size * house * 0.42f));
            picture.Size = new Vector2(1, sprite.Size.y / sprite.Size.x) * size * house;
        }

        void AddDust(AnimationClip clip)
        {
            // Orders 6 to 8 put the dust above the quilt, which has 5, and below QuiltOff, which
            // has 9. Each cloud shrinks to 0 just when its showing ends at 2.0.
            foreach (var (i, x) in new[] { -0.3f, 0.32f, 0.02f }.Index())
            {
                var name = $"Dust{i}";
                Standing(name, Kit.UiSprite("dust"), i == 2 ? 0.45f : 0.55f, 6 + i, new Vector2(x, -0.2f));
                clip.Show(name, ScaffoldUp, Revealed + 0.2f)
                    .Scale(name, (ScaffoldUp, 0.2f), (0.6f, 1), (0.8f, 0.92f), (QuiltLies, 1.08f), (Revealed, 0.95f), (Revealed + 0.2f, 0));
            }
        }

        void AddQuilt(AnimationClip clip)
        {
            Standing("Quilt", Resources.LoadSprite("objects@quilt"), 1.12f, 5, Vector2.Zero);
            var off = Picture(root, "QuiltOff", Resources.LoadSprite("objects@quilt-off"), SortingLayers.Objects, 9, active: false);
            off.Size = new Vector2(0.6f, 0.375f) * house;
            Kit.Sound(Part(root, "QuiltSound", active: false), "collapsed");
            // The quilt's foot stands at ground, so both MoveY keys include it. The quilt drops
            // one house height in 0.12 seconds, flattens on landing, bulges three times, each time
            // more, and at 1.8 gives way to QuiltOff, which flies to the upper left and fades.
            clip.Show("Quilt", QuiltFalls, Revealed)
                .Show("QuiltSound", QuiltFalls, Revealed)
                .MoveY("Quilt", (QuiltFalls, ground + house), (1.12f, ground))
                .ScaleX("Quilt", (1.12f, 1), (1.17f, 1.1f), (QuiltLies, 1), (1.34f, 1.03f), (1.43f, 1), (1.52f, 1.06f), (1.61f, 1), (1.71f, 1.1f), (Revealed, 1))
                .ScaleY("Quilt", (1.12f, 1), (1.17f, 0.88f), (QuiltLies, 1), (1.34f, 1.03f), (1.43f, 1), (1.52f, 1.06f), (1.61f, 1), (1.71f, 1.1f), (Revealed, 1))
                .Show("QuiltOff", Revealed, 2.3f)
                .MoveX("QuiltOff", (Revealed, 0), (2.3f, -0.7f * house))
                .MoveY("QuiltOff", (Revealed, 0.2f * house), (2.3f, 0.8f * house))
                .Rotate("QuiltOff", (Revealed, 0), (2.3f, 40))
                .Alpha("QuiltOff", (Revealed, 1), (2.05f, 1), (2.3f, 0));
        }

        void AddReveal(AnimationClip clip)
        {
            var hem = Burst(root, "Hem", 0, new Spread(1.5f, 3), new Spread(0.2f, 0.36f));
            hem.Rate = 22;
            hem.Duration = 0.5f;
            hem.Sprites = [Kit.UiSprite("star-bit"), Kit.UiSprite("spark")];
            hem.Area = new Vector2(house, 0.2f);
            hem.Transform.LocalPosition = new Vector2(0, ground + 0.1f);
            hem.SceneObject.SetActive(false);
            Picture(root, "Rays", Kit.UiSprite("ray-burst"), SortingLayers.Objects, -1, size: house * 1.9f, active: false);
            var joy = Burst(root, "Joy", 22, new Spread(4, 8), new Spread(0.26f, 0.46f));
            joy.Sprites = [Kit.UiSprite("petal-bit"), Kit.UiSprite("leaf-bit"), Kit.UiSprite("star-bit"), Kit.UiSprite("spark")];
            joy.SceneObject.SetActive(false);
            Kit.Sound(joy.SceneObject, Constants.Audio.Clip.LEVEL_STARTING);
            // The hem begins at 1.25, while the quilt still covers everything; rays and joy wait
            // for the reveal at 1.8.
            clip.Show("Hem", QuiltLies, Revealed + 0.6f)
                .Show("Rays", Revealed, RenovationTime)
                .Alpha("Rays", (Revealed, 0), (1.95f, 0.85f), (2.2f, 0.85f), (RenovationTime, 0))
                .Rotate("Rays", (Revealed, 0), (RenovationTime, 40))
                .Show("Joy", Revealed, RenovationTime);
        }
    }

    /// <summary>The house as it is, before or after the work. Nothing of the work can be seen.</summary>
    private static AnimationClip Pose(string name, string house)
    {
        // Lies far beyond the 0.1 seconds of this clip, so a part shown from 9 to 9 is not seen,
        // while the chosen house, shown from 0 to 9, is seen throughout.
        const float never = 9;
        var clip = new AnimationClip(name, 0.1f);
        // Has to name each part that the Renovation clip shows, apart from the houses and the
        // blows; neither pose would hide a new part that is missing here.
        string[] tools = ["Scaffold", "Bram", "HammerLeft", "HammerRight", "Dust0", "Dust1", "Dust2", "Quilt", "QuiltOff", "QuiltSound", "Hem", "Rays", "Joy"];
        foreach (var part in tools.Concat(Enumerable.Range(0, Blows).Select(static i => $"Blow{i}")))
            clip.Show(part, never, never);
        foreach (var look in (ReadOnlySpan<string>)["Before", "Body"])
            clip.Show(look, look == house ? 0 : never, never);
        return clip;
    }

    /// <summary>Each blow is felt in the walls.</summary>
    private static (float Time, float Value)[] Shaking() =>
        [(0, 0), .. Enumerable.Range(0, Blows * 2).Select(static i => (ScaffoldUp + i * BlowTime / 2, i % 2 == 0 ? 0.03f : -0.03f)), (QuiltFalls, 0)];
}
