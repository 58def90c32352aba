/*
 * Checks that what is painted follows the scene. Loop.Draw fills a DisplayList, Damage.Find
 * compares it with the one shown before, and a MemorySurface paints the damaged parts into a
 * bitmap whose pixels can be read. The first test walks these steps itself, two others leave them
 * to Painting, and the sprite test compares only the draw commands. WorldEffects and Widgets build
 * the mixed scene of the first test, and Change alters one of its objects at a time.
 */
using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class PaintingTests : ScreenFixture
{
    /// <summary>
    /// The host, the display lists and the surfaces all use this one size, and Differences needs
    /// bitmaps of equal size.
    /// </summary>
    private const int Width = 320;
    private const int Height = 690;
    private const int Rounds = 200;

    /// <summary>
    /// The fixed seed repeats the same choices in each run.
    /// </summary>
    private readonly Random random = new(7);

    public PaintingTests() => Host.Resize(Width, Height);

    /// <summary>Things of all kinds move, turn, fade, come and go, in front of and behind each other.</summary>
    [Fact]
    public void Painting_only_what_changed_gives_the_same_picture_as_painting_all()
    {
        Camp.Camera(4);
        Camp.Board(5, 8);
        var things = new List<SceneObject>(Scene.Current.FindByName("Board")!.Children);
        // AddRange runs the lazy builders to their end, so the objects exist before the first
        // round.
        things.AddRange(WorldEffects());
        things.AddRange(Widgets());
        var damage = new Damage();
        // The two lists take turns: the one just drawn becomes the shown one, and the older one is
        // filled anew by Start.
        var (shown, next) = (new DisplayList(), new DisplayList());
        using var kept = new MemorySurface(Width, Height);
        using var fresh = new MemorySurface(Width, Height);
        var painted = 0L;
        for (var round = 0; round < Rounds; round++)
        {
            if (random.Next(3) == 0)
                WorldCamera.Main!.Transform.Position += new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f);
            // Makes one to three changes, since the count runs from 0, 1 or 2 down to 0 inclusive.
            for (var i = random.Next(3); i >= 0; i--)
                Change(things[random.Next(things.Count)]);
            Host.Step();
            Loop.Current!.Draw(next.Start(Width, Height));
            damage.Find(shown, next);
            // The parts must be counted and shown before the next Find, which fills the same
            // Damage object again.
            painted += damage.Parts.Sum(static part => part.Width * part.Height);
            // Kept carries its pixels from round to round, so a part that the damage missed stays
            // stale and stands out against fresh, which is painted in full.
            kept.Show(next, damage, isLost: false);
            damage.Find(new DisplayList(), next); // from nothing
            fresh.Show(next, damage, isLost: false);
            // Turned edges end a pixel sooner or later when they are cut; a forgotten part shows many more.
            Assert.InRange(Differences(fresh, kept), 0, 50);
            (shown, next) = (next, shown);
        }
        // Painting by parts must also save work: over all rounds at most half the pixels of full
        // painting, 200 * 320 * 690 / 2 = 22,080,000.
        Assert.InRange(painted, 1, (long)Rounds * Width * Height / 2);
    }

    [Fact]
    public void Half_clear_textures_side_by_side_leave_no_seam()
    {
        // A gap between the two boxes would let the background through, and an overlap would blend
        // the grey twice; either turns red away from 100.
        var grey = Texture.FromPixels(1, 1, [100, 100, 100, 100]);
        var (left, right) = (Box("left", 1, 1), Box("right", 1, 1));
        (left.Rect.Pivot, right.Rect.Pivot) = (new Vector2(0.5f, 0.5f), new Vector2(0, 0.5f));
        left.Add<Picture>(picture => picture.Texture = grey);
        right.Add<Picture>(picture => picture.Texture = grey);
        using var surface = new MemorySurface(Width, Height);
        var painting = new Painting(surface);
        var seams = 0;
        // Left is centred and 2 * edge + 200 wide, so its right side lies at edge + 100, just
        // where right begins. At edge 50 it is 300 wide and ends at 150. The small, uneven step
        // tries about 7,300 places for the common side, so it falls on many fractions of a pixel.
        for (var edge = 0f; edge < 100; edge += 0.0137f)
        {
            left.Rect.LocalScale = new Vector3(2 * edge + 200, 400, 1);
            right.Rect.LocalPosition = new Vector2(edge + 100, 0);
            right.Rect.LocalScale = new Vector3(200, 400, 1);
            painting.Show(Loop.Current!, Width, Height);
            for (var x = Width / 2; x < Width / 2 + 80; x++)
                seams += surface.Picture.GetPixel(x, Height / 2).Red == 100 ? 0 : 1;
        }
        Assert.Equal(0, seams);
    }

    [Fact]
    public void A_window_in_which_nothing_happens_is_left_alone()
    {
        using var surface = new MemorySurface(Width, Height);
        var painting = new Painting(surface);
        var image = Box("image", 500, 500).Add<Image>();
        Show(1, whole: true);
        // Nothing has changed, so no frame is shown: the count stays at 1, and the true is still
        // that of the first frame.
        Show(1, whole: true);
        image.Color = Color.Black;
        Show(2, whole: false);
        painting.IsLost = true;
        image.Color = Color.White;
        Show(3, whole: true);
        // A lost window is painted again, and whole, although the scene is as it was.
        painting.IsLost = true;
        Show(4, whole: true);

        void Show(int frames, bool whole)
        {
            painting.Show(Loop.Current!, Width, Height);
            Assert.Equal((frames, whole), (surface.Frames, surface.IsWholeShown));
        }
    }

    [Fact]
    public void A_sprite_that_has_rested_shows_every_change()
    {
        var camera = Camp.Camera(4);
        var sprite = Camp.Add(null, "objects@tree_1", 0, 0, SortingLayers.Objects);
        // The changes add up, so each is tried on the state left by those before it. The last one
        // touches neither sprite nor camera: emptying the cache must change the commands too.
        Action[] changes =
        [
            () => sprite.Sprite = Resources.LoadSprite("objects@gem_1"),
            () => sprite.Color = Color.Black,
            () => sprite.Alpha = 0.5f,
            () => sprite.Look = Look.Grey,
            () => sprite.FlipX = true,
            () => sprite.Size = Vector2.One,
            () => sprite.Pivot = Vector2.Zero,
            () => sprite.Transform.Rotation = 10,
            () => camera.Size = 5,
            () => camera.Transform.Position = new Vector3(1, 0),
            () => sprite.Transform.Position = new Vector3(100, 0),
            () => sprite.Transform.Position = default,
            RasterCache.Reset,
        ];
        for (var i = 0; i < changes.Length; i++)
        {
            // The first draw takes in the former change, and the next two must agree. Only then
            // does a difference after the new change prove that it was seen.
            Draw();
            var before = Draw();
            Assert.Equal(before, Draw());
            changes[i]();
            Assert.False(before.SequenceEqual(Draw()), $"change {i} is not seen");
        }

        static DrawCommand[] Draw()
        {
            var displayList = new DisplayList().Start(Width, Height);
            Loop.Current!.Draw(displayList);
            return displayList.Commands.ToArray();
        }
    }

    /// <summary>
    /// Builds things that live in the world. The sign lies in a canvas, so its parent is handed out
    /// instead, which Change then moves as a world object.
    /// </summary>
    private static IEnumerable<SceneObject> WorldEffects()
    {
        var masked = Camp.Add(null, "objects@tree_1", 0, 0, SortingLayers.Effects);
        masked.MaskInteraction = MaskInteraction.VisibleInsideMask;
        yield return masked.SceneObject;
        yield return new SceneObject("mask").Add<SpriteMask>(mask => mask.Sprite = masked.Sprite).SceneObject;
        yield return new SceneObject("portal").Add<Distortion>(portal => portal.Strength = 0.1f).SceneObject;
        var sparks = new SceneObject("sparks").Add<ParticleEmitter>(emitter =>
        {
            emitter.Sprites = [masked.Sprite!];
            emitter.Rate = 3;
            emitter.Loops = true;
        });
        yield return sparks.SceneObject;
        var sign = SceneObject.InCanvas("sign", new SceneObject("post"));
        sign.Add<WorldCanvas>();
        sign.Add<Label>().Text = "Sold";
        yield return sign.Parent!;
    }

    /// <summary>
    /// Builds things that live on the screen. Children are handed out along with their parents, so
    /// hiding, fading or turning a parent is also tried on what it holds. Inner lies within two
    /// masks, the rounded window and the gem's shape.
    /// </summary>
    private IEnumerable<SceneObject> Widgets()
    {
        var panel = Box("panel", 800, 500, y: 500);
        panel.Add<Image>(image => (image.Sprite, image.Kind) = (Resources.LoadSprite("ui@panel"), ImageKind.Sliced));
        panel.Add<CanvasGroup>();
        yield return panel;
        yield return Box("title", 500, 100, parent: panel).Add<Label>(label =>
        {
            label.Text = "Some <color=red>red</color> words";
            label.Outline = new TextOutline(Color.Black, 0.2f);
            label.Shadow = new TextShadow(Color.Black, new Vector2(0, -0.1f));
        }).SceneObject;
        var ring = Box("ring", 200, 200, y: -500);
        ring.Add<Image>(image =>
        {
            image.Sprite = Resources.LoadSprite("objects@coin_1");
            image.Kind = ImageKind.Filled;
            image.FillAmount = 0.3f;
            image.FillFrom = FillFrom.Clockwise;
        });
        yield return ring;
        var window = Box("window", 400, 400, x: 200, y: -300);
        window.Add<Mask>(mask => mask.CornerRadius = 50);
        yield return window;
        var shape = Box("shape", 500, 300, parent: window);
        shape.Add<Image>(image => image.Sprite = Resources.LoadSprite("objects@gem_1"));
        shape.Add<Mask>();
        yield return shape;
        var inner = Box("inner", 300, 300, parent: shape);
        inner.Add<RoundedBox>(box => box.Line = 20);
        yield return inner;
    }

    /// <summary>
    /// Makes one random change, or none when 3 or 6 is drawn for an object without the component it
    /// needs. A shift goes up to 100 units either way on the screen but only up to 1 in the world.
    /// </summary>
    private void Change(SceneObject thing)
    {
        var amount = random.NextSingle();
        switch (random.Next(7))
        {
            case 0:
                thing.Transform.LocalPosition += new Vector3(amount - 0.5f, 0) * (thing.Transform is RectTransform ? 200 : 2);
                break;
            case 1:
                // Half the time the factor is 0, which sets the object upright again; otherwise
                // the angle lies between 0 and 90.
                thing.Transform.Rotation = random.Next(2) * amount * 90;
                break;
            case 2:
                thing.Transform.LocalScale = Vector3.One * (0.5f + amount);
                break;
            case 3 when thing.Get<IFading>() is { } fading:
                fading.Alpha = amount;
                break;
            case 4:
                thing.SetActive(!thing.ActiveSelf);
                break;
            case 5:
                thing.SiblingIndex = random.Next(10);
                break;
            case 6 when thing.Get<CanvasGroup>() is { } group:
                group.Alpha = amount;
                break;
        }
    }

    /// <summary>
    /// Counts bytes and not pixels, so a single wrong pixel can count up to four times. Differences
    /// of up to 12 are ignored.
    /// </summary>
    private static int Differences(MemorySurface one, MemorySurface other)
    {
        var a = one.Picture.GetPixelSpan();
        var b = other.Picture.GetPixelSpan();
        var count = 0;
        for (var i = 0; i < a.Length; i++)
            count += Math.Abs(a[i] - b[i]) > 12 ? 1 : 0;
        return count;
    }
}
