using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class EffectTests : IDisposable
{
    private const string Path = "Prefabs/VFX/Test";
    private const float Seconds = 0.3f;

    private readonly Meadow meadow = new(5, 5);

    public void Dispose() => meadow.Dispose();

    [Fact]
    public void An_effect_ends_when_its_time_is_up_and_its_object_serves_again()
    {
        Register(loops: false);
        var ended = 0;
        var first = GameServices.VFX.Play(Path, Vector2.One, () =>
        {
            ended++;
            Assert.Null(Shown());
        });
        meadow.Game.Run(Seconds - 0.05f);
        Assert.Equal<Vector3>(Vector2.One, Shown()!.Transform.Position);
        meadow.Game.Run(0.1f);
        Assert.Equal(1, ended);

        GameServices.VFX.Play(Path, Vector2.Zero);
        GameServices.VFX.Stop(first);
        Assert.NotNull(Shown());
    }

    [Fact]
    public void A_looped_effect_runs_until_it_is_stopped()
    {
        Register(loops: true);
        var id = GameServices.VFX.Play(Path, Vector2.Zero);
        meadow.Game.Run(4 * Seconds);
        Assert.NotNull(Shown());

        GameServices.VFX.Stop(id);
        meadow.Game.Step();
        Assert.Null(Shown());
        Assert.Equal(0, Meadow.Context.GetGroup(GameMatcher.VFX).Count);
    }

    [Fact]
    public void An_effect_goes_with_the_object_that_it_follows()
    {
        Register(loops: true);
        var entity = meadow.Put("firewood_1", 2, 2);
        GameServices.VFX.Play(Path, Vector2.Zero, follow: entity);
        entity.ReplacePosition(new Vector3(1, 2));
        meadow.Game.Step();
        Assert.Equal(new Vector3(1, 2), Shown()!.Transform.Position);

        entity.isDestroyed = true;
        meadow.Game.Step();
        Assert.Null(Shown());
    }

    [Fact]
    public void Icons_land_and_their_target_hears_of_it_before_the_caller()
    {
        var manager = FloatingImageManager.Instance!;
        var news = new List<string>();
        manager.AddTargetListener("gold", () => news.Add("target"));
        var icons = manager.Fly("gold", "gold", Vector2.Zero, 1.5f, scaleDown: false, onComplete: _ => news.Add("caller"))!;

        meadow.Game.Run(icons.Min(static icon => icon.duration) - 0.05f);
        Assert.Empty(news);
        meadow.Game.Run(icons.Max(static icon => icon.duration) + 0.1f);
        Assert.Equal(["target", "caller", "target", "caller"], news);
        Assert.Null(manager.Fly("gold", "nowhere", Vector2.Zero, 1, scaleDown: false));
    }

    [Fact]
    public void A_collected_coin_flies_off_from_its_place_without_a_gap()
    {
        meadow.Put("coin_1", 2, 2);
        meadow.Game.Run(0.5f);
        meadow.Tap(2, 2);
        meadow.Tap(2, 2);
        Assert.All(FloatingImageManager.Instance!.SceneObject.GetAllInChildren<FlyingIcon>(), static icon =>
        {
            var picture = icon.SceneObject.Find("Picture")!.Rect;
            Assert.InRange(picture.LocalScale.x, 1, 2);
            Assert.InRange(Vector2.Distance(picture.LocalToScreen(Vector2.Zero), Meadow.Point(2, 2)), 0, 10);
        });
        Assert.NotNull(FloatingImageManager.Instance!.SceneObject.GetInChildren<FlyingIcon>());
    }

    [Fact]
    public void Too_many_texts_are_dropped_and_none_keeps_the_colour_of_an_earlier_one()
    {
        for (var i = 0; i < 60; i++)
            FloatingTextManager.Instance.Create(new() { text = "Full", color = new Color(1, 0, 0) });
        meadow.Game.Step();
        Assert.Equal(51, Texts().Count);
        meadow.Game.Run(0.7f);
        Assert.Empty(Texts());

        FloatingTextManager.Instance.Create(new() { text = "Plain", color = null });
        Assert.Equal(Color.White, Assert.Single(Texts()).text.Color);

        static List<BaseFloatingText> Texts() => FloatingTextManager.Instance.SceneObject.GetAllInChildren<BaseFloatingText>();
    }

    [Theory]
    [InlineData("FloatingTexts/GenericFloatingText")]
    [InlineData("FloatingTexts/Answer")]
    [InlineData("FloatingTexts/Remark")]
    public void Words_are_whole_at_every_edge_of_the_window(string template)
    {
        foreach (var corner in (Vector2[])[Vector2.Zero, Screen.Size, new(Screen.Width / 2, Screen.Height + 60)])
        {
            FloatingTextManager.Instance.Create(new() { resource = template, text = "Tansy's talk lifts this mist", screenPosition = corner, duration = 2 });
            meadow.Game.Run(1.4f);
            var words = Assert.Single(FloatingTextManager.Instance.SceneObject.GetAllInChildren<BaseFloatingText>()).text;
            var letters = Rect.FromCenter(words.Rect.Rect.Center, words.TextSize);
            var (min, max) = (words.Rect.LocalToScreen(letters.Min), words.Rect.LocalToScreen(letters.Max));
            Assert.True(min.x >= 0 && min.y >= 0 && max.x <= Screen.Width && max.y <= Screen.Height, $"{min} to {max}");
            meadow.Game.Run(1);
        }
    }

    /// <summary>In the uppermost row, where the ribbon has no room above the thing.</summary>
    [Fact]
    public void A_remark_does_not_lie_on_the_name_of_a_new_thing()
    {
        var place = WorldCamera.Main!.ScreenToWorld(new Vector2(Screen.Width / 2, Screen.Height - Rail.Height));
        foreach (var template in (string[])["New", "Remark"])
            FloatingTextManager.Instance.Create(new() { resource = $"FloatingTexts/{template}", text = "Carved Owl", worldPosition = place, duration = 2 });
        meadow.Game.Run(0.5f);
        var plates = FloatingTextManager.Instance.SceneObject.GetAllInChildren<PlateText>();
        Assert.Equal(2, plates.Count);
        Assert.False(plates[0].Rect.AreaOnScreen.Overlaps(plates[1].Rect.AreaOnScreen));
    }

    /// <summary>At the corners of all panels, and in the uppermost row.</summary>
    [Theory]
    [InlineData(1280, 800, "say_gift")]
    [InlineData(620, 1000, "wick_sees_a_lighthouse")]
    public void What_is_said_stands_near_its_thing_and_below_no_panel(int width, int height, string action)
    {
        meadow.Game.Host.Resize(width, height);
        meadow.Game.Run(1);
        var screens = UIManager.Instance!.SceneObject;
        Rect[] panels = [.. screens.GetAllInChildren<VillagerCard>().Concat<Behaviour>(screens.GetInChildren<CurrencyPanel>()!.SceneObject.GetAllInChildren<Button>())
            .Select(static panel => panel.Rect.AreaOnScreen)];
        var uppermost = new Vector2(Screen.Width / 2, Screen.Height - Rail.Height);
        foreach (var place in panels.SelectMany(static panel => new[] { panel.Min, panel.Max }).Append(uppermost))
        {
            GameDriver.Contexts.action.ExecuteAction(action, new() { activatePosition = WorldCamera.Main!.ScreenToWorld(place) });
            meadow.Game.Run(0.5f);
            var plate = Assert.Single(FloatingTextManager.Instance.SceneObject.GetAllInChildren<PlateText>()).Rect.AreaOnScreen;
            Assert.All(panels, panel => Assert.False(panel.Overlaps(plate)));
            if (place == uppermost)
                Assert.InRange(place.y - plate.Center.y, 0, 1.5f * Vector2.Distance(Meadow.Point(0, 0), Meadow.Point(1, 0)));
            meadow.Game.Run(5);
        }
    }

    [Fact]
    public void Thanks_for_what_was_given_are_not_seen_over_a_popup()
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        FloatingTextManager.Instance.Create(new() { resource = "FloatingTexts/Remark", text = "And a gift!", worldPosition = Vector2.Zero, duration = 2 });
        FloatingTextManager.Instance.Answer("Tomorrow", Vector2.Zero);
        meadow.Game.Run(0.1f);
        Assert.Equal(["Tomorrow"], Seen());
        UIManager.Instance.HideAllPopups();
        meadow.Game.Run(0.8f);
        Assert.Equal(["And a gift!", "Tomorrow"], Seen());

        static IEnumerable<string> Seen() => FloatingTextManager.Instance.SceneObject.GetAllInChildren<Label>().Select(static label => label.Text);
    }

    private static void Register(bool loops) => Templates.Register(Path, root =>
    {
        root.Add<ParticleEmitter>(emitter =>
        {
            emitter.Duration = Seconds;
            emitter.Lifetime = 0;
            emitter.Loops = loops;
        });
        root.Add<VFXView>().Measure();
    });

    private static SceneObject? Shown() => Scene.Current.FindByName("Test");
}
