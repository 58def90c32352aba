using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly HeadlessHost host = new(1125, 2436);
    private readonly SceneObject canvas = SceneObject.InCanvas("Canvas");

    public WidgetTests() => canvas.Add<Canvas>();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Lists_use_their_elements_again_in_order()
    {
        var list = canvas.Add<ListController>(static list => list.elementTemplate = static _ => { });
        list.CreateList(3, static (i, element) => element.Name = $"{i}");
        list.CreateList(2, null);
        Assert.Equal(["0", "1"], list.GetElements().Select(static element => element.Name));
        list.RemoveElement(list[0]);
        list.AddElement(static _ => { });
        Assert.Equal(["1", "0"], list.GetElements().Select(static element => element.Name));

        list.Sort(static element => element.Name);
        Assert.Equal(["0", "1"], canvas.Children.Where(static element => element.ActiveSelf).Select(static element => element.Name));
        Assert.Equal("1", list[0].Name);

        var several = SceneObject.InCanvas("Several", canvas).Add<UIMultiListController>(static list => list.templates = [static _ => { }, static _ => { }]);
        for (var i = 0; i < 4; i++)
            several.AddElement(element => element.Name = $"{i}", i % 2);
        several.RemoveElement(several[2]);
        several.RemoveElement(several[0]);
        several.RemoveElement(several[0]);
        several.AddElement(null);
        several.AddElement(null, 1);
        Assert.Equal(["3", "2", "1"], Enumerable.Range(0, several.Length).Select(i => several[i].Name));
    }

    [Fact]
    public void The_bar_crosses_each_level_in_the_same_time_and_tells_it()
    {
        var levels = new List<int>();
        var bar = canvas.Add<AnimatedProgressBar>(bar => bar.progressbar = canvas.Add<Image>());
        bar.OnLimitsChanged += levels.Add;
        // Far up, where single numbers no longer hold the last thousandth.
        double Limit(int index) => index < 0 ? 0 : 100_000 + index * 50 * (index + 1);
        bar.Initialize(Limit(1) - 0.001, Limit, int.MaxValue);
        Assert.Equal([0], levels);

        bar.SetValue((Limit(2) + Limit(3)) / 2, isAnimated: true);
        host.Run(1.4f);
        Assert.True(bar.IsAnimating);
        host.Run(0.2f);
        Assert.False(bar.IsAnimating);
        Assert.Equal([0, 1, 2], levels);
        Assert.Equal(0.5f, bar.progressbar!.FillAmount, 0.001f);

        Time.Scale = 0;
        bar.SetValue(bar.Value, isAnimated: true);
        host.Step();
        Assert.Equal(0.5f, bar.progressbar.FillAmount, 0.001f);
    }

    [Theory]
    [InlineData(0, 0, PositionDirection.Left, -1, 0)]
    [InlineData(-300, 0, PositionDirection.Left, 0, -1)]
    [InlineData(0, 1110, PositionDirection.Top, 1, 0)]
    [InlineData(500, 1110, PositionDirection.Top, -1, 0)]
    public void A_tooltip_stands_where_it_fits(int x, int y, PositionDirection preferred, int side, int above)
    {
        Templates.Register("Tooltip", static box =>
        {
            box.Rect.SizeDelta = new Vector2(300, 200);
            var text = SceneObject.InCanvas("Text", box).Add<Label>();
            box.Add<UITooltip>(tooltip => (tooltip.text, tooltip.layoutElement) = (text, text.SceneObject.Add<LayoutElement>()));
        }, inCanvas: true);
        var manager = canvas.Add<UITooltipManager>(manager => manager.mainCanvas = canvas.Rect);
        var point = new Vector2(x, y);

        manager.Show(new TooltipData { resource = "Tooltip", screenPosition = Screen.Size / 2 + point, preferredDirection = preferred, offsetSize = new Vector2(20, 20) });
        host.Run(0.1f);

        var tooltip = canvas.Children.Single(static child => child.Get<UITooltip>() != null);
        Assert.Equal(0, Vector2.Distance(point + new Vector2(side * 160, above * 110), tooltip.Rect.AnchoredPosition), 0.01f);
        host.Click(new Vector2(5, 5));
        Assert.False(tooltip.ActiveSelf);
    }

    [Fact]
    public void A_layer_leans_with_the_device_and_comes_back_only_within_the_limits()
    {
        var layer = SceneObject.InCanvas("Layer", canvas);
        var tilt = layer.Add<GyroController>();
        tilt.Enable();
        host.Run(0.1f);
        Assert.Equal(Vector2.Zero, layer.Rect.AnchoredPosition);

        host.Turning = new Vector2(0, 20);
        tilt.Enable();
        host.Run(1);
        Assert.Equal(new Vector2(10 * tilt.shift, 0), layer.Rect.AnchoredPosition);
        host.Turning = new Vector2(0, -20);
        host.Run(0.4f);
        Assert.Equal(10 * tilt.shift, layer.Rect.AnchoredPosition.x);
        host.Run(0.4f);
        Assert.Equal(4 * tilt.shift, layer.Rect.AnchoredPosition.x, 0.1f);

        tilt.Disable();
        Assert.Equal(Vector2.Zero, layer.Rect.AnchoredPosition);
    }

    [Fact]
    public void A_held_button_goes_on_and_on()
    {
        var (triggers, ends) = (0, 0);
        var area = SceneObject.InCanvas("Hold", canvas).Add<Image>();
        var button = area.SceneObject.Add<HoldButton>();
        button.onTrigger += () => triggers++;
        button.onComplete += () => ends++;

        host.Touch(0, Screen.Size / 2);
        host.Run(0.35f);
        Assert.Equal(1, triggers);
        host.Run(0.3f);
        Assert.InRange(triggers, 3, 5);
        host.Release(0, Screen.Size / 2);
        host.Run(0.5f);
        Assert.InRange(triggers, 3, 5);
        Assert.Equal(1, ends);
    }

    /// <summary>Neighbours run clockwise from the left; the parts are named by the first letters of their places.</summary>
    [Theory]
    [InlineData("11111111", "")]
    [InlineData("00000000", "left top right bottom topLeftIn topRightIn bottomRightIn bottomLeftIn")]
    [InlineData("10111111", "topLeftOut")]
    [InlineData("00011111", "left top topLeftIn")]
    public void Ground_has_edges_and_corners_where_neighbours_are_missing(string neighbours, string seen)
    {
        var tile = new SceneObject("Tile").Add<AdjacentTile>(static tile =>
        {
            foreach (var part in typeof(AdjacentTile).GetFields().Where(static field => field.FieldType == typeof(SceneObject)))
                part.SetValue(tile, new SceneObject(part.Name, tile.SceneObject));
        });

        tile.UpdateTile([.. neighbours.Select(static flag => flag == '1')]);

        Assert.Equal(seen, string.Join(' ', tile.SceneObject.Children.Where(static part => part.ActiveSelf).Select(static part => part.Name)));
    }

    [Fact]
    public void A_blur_spreads_a_point_evenly()
    {
        var pixels = new byte[5 * 5 * 4];
        pixels[(2 * 5 + 2) * 4 + 3] = 250;

        var blurred = new LinearBlur().Blur(Texture.FromPixels(5, 5, pixels), 2, 1).ToPixels();

        Assert.All(blurred.Where(static (_, i) => i % 4 == 3), static alpha => Assert.Equal(10, alpha));
    }
}
