using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class LayoutTests : ScreenFixture
{
    [Fact]
    public void Anchors_follow_the_parent_and_the_window()
    {
        var panel = Box("panel", 400, 200);
        var corner = SceneObject.InCanvas("corner", panel);
        corner.Rect.PlaceAt(new Vector2(1, 1), new Vector2(50, 50), new Vector2(-10, -10));
        var filling = SceneObject.InCanvas("filling", panel);
        filling.Rect.Stretch(left: 20, bottom: 10, right: 30, top: 40);

        Assert.Equal(new Rect(140, 40, 50, 50), AreaOf(corner));
        Assert.Equal(new Rect(-180, -90, 350, 150), AreaOf(filling));

        panel.Rect.Size = new Vector2(600, 300);
        Assert.Equal(new Rect(240, 90, 50, 50), AreaOf(corner));
        Assert.Equal(new Vector2(550, 250), filling.Rect.Size);

        var resizes = 0;
        Root.Rect.Resized += () => resizes++;
        Host.Resize(1280, 720);
        Assert.Equal(1, resizes);
        Assert.Equal(2436 * 1280 / 720f, Root.Rect.Size.x, 0.1f);

        Root.SetActive(false);
        Host.Resize(1125, 2436);
        Root.SetActive(true);
        Assert.Equal(Screen.Size, Root.Rect.Size);
    }

    [Fact]
    public void World_position_of_a_screen_element_is_what_the_camera_shows_there()
    {
        var camera = new SceneObject("Camera").Add<WorldCamera>();
        camera.Transform.Position = new Vector3(10, 5, -10);
        var box = Box("box", 10, 10, x: Screen.Width / 2, y: Screen.Height / 2);

        Assert.Equal(camera.View.Max.x, box.Transform.Position.x, 0.001f);
        Assert.Equal(camera.View.Max.y, box.Transform.Position.y, 0.001f);

        box.Transform.Position = new Vector3(10, 5);
        Assert.Equal(0, box.Rect.AnchoredPosition.Length(), 0.01f);
    }

    [Fact]
    public void Column_grows_with_its_texts_and_skips_what_is_hidden()
    {
        var column = Box("column", 300, 10);
        column.Add<StackLayout>(stack =>
        {
            stack.Vertical = true;
            stack.Spacing = 10;
            stack.Padding = 20;
            stack.StretchAcross = true;
        });
        column.Add<FitContent>();
        var first = Box("first", 100, 50, parent: column);
        var hidden = Box("hidden", 100, 500, parent: column);
        hidden.SetActive(false);
        var text = Box("text", 1, 1, parent: column).Add<Label>(label => label.Text = "Short");
        var oneLine = text.Rect.Size.y;

        Assert.Equal(20 + 50 + 10 + oneLine + 20, column.Rect.Size.y);
        Assert.Equal(260, first.Rect.Size.x);
        Assert.True(AreaOf(first).Y > AreaOf(text.SceneObject).Y, "children go from top to bottom");

        text.Text = "This text is much too long for one line of that column";
        Assert.True(column.Rect.Size.y >= 20 + 50 + 10 + 2 * oneLine - 2 + 20, "wrapped text makes the column higher");

        hidden.SetActive(true);
        first.Destroy();
        Host.Step();
        Assert.Equal(20 + 500 + 10 + text.Rect.Size.y + 20, column.Rect.Size.y);
    }

    [Fact]
    public void Nested_fitted_rows_reach_the_outer_column()
    {
        var column = Box("column", 300, 10);
        column.Add<StackLayout>(stack => stack.Vertical = true);
        column.Add<FitContent>();
        var row = Box("row", 300, 10, parent: column);
        row.Add<StackLayout>(stack => stack.Spacing = 5);
        row.Add<FitContent>(fit => fit.Horizontal = true);
        var left = Box("left", 40, 30, parent: row);
        var right = Box("right", 40, 60, parent: row);

        Assert.Equal(new Vector2(300, 60), column.Rect.Size);
        Assert.Equal(new Vector2(85, 60), row.Rect.Size);
        Assert.Equal(45, AreaOf(right).X - AreaOf(left).X);

        left.Rect.Size = new Vector2(100, 90);
        Assert.Equal(new Vector2(300, 90), column.Rect.Size);
        Assert.Equal(105, AreaOf(right).X - AreaOf(left).X);
    }

    [Theory]
    [InlineData(400, 100, 250)] // the flexible one takes what is left
    [InlineData(200, 100, 50)]  // no room to spare
    [InlineData(120, 60, 10)]   // both give way, down to their minimum
    public void Row_shares_its_room(float width, float first, float second)
    {
        var row = Box("row", width, 100);
        row.Add<StackLayout>(stack => stack.Spacing = 50);
        var giving = Box("giving", 1, 50, parent: row);
        giving.Add<LayoutElement>(element => (element.Min, element.Preferred) = (new Vector2(60, -1), new Vector2(100, -1)));
        var flexible = Box("flexible", 1, 50, parent: row);
        flexible.Add<LayoutElement>(element =>
        {
            element.Min = new Vector2(10, -1);
            element.Preferred = new Vector2(50, -1);
            element.Flexible = new Vector2(1, 0);
        });

        Assert.Equal((first, second), (giving.Rect.Size.x, flexible.Rect.Size.x));
    }

    [Fact]
    public void Each_line_joins_the_shortest_column_so_that_nothing_before_it_ever_moves()
    {
        var shelf = Box("shelf", 200, 10);
        shelf.Add<FlowLayout>(static flow => flow.Columns = 2);
        shelf.Add<FitContent>();
        var cards = new[] { 30, 50, 20, 60 }.Select(height => Box($"card {height}", 100, height, parent: shelf)).ToList();

        Assert.Equal(110, shelf.Rect.Size.y);
        var places = cards.Select(card => AreaOf(card)).ToArray();
        Assert.Equal([-100, 0, -100, -100], places.Select(static area => area.X));
        cards[3].SetActive(false);
        Assert.Equal(50, shelf.Rect.Size.y);
    }

    [Fact]
    public void Grid_fills_rows_and_centres_the_last()
    {
        var grid = Box("grid", 330, 10);
        grid.Add<GridLayout>(cells => cells.Spacing = new Vector2(10, 20));
        grid.Add<FitContent>();
        var cells = Enumerable.Range(0, 4).Select(i => Box($"cell {i}", 1, 1, parent: grid)).ToList();

        Assert.Equal(220, grid.Rect.Size.y);
        Assert.Equal(new Rect(-160, 10, 100, 100), AreaOf(cells[0]));
        Assert.Equal(new Rect(60, 10, 100, 100), AreaOf(cells[2]));
        Assert.Equal(new Rect(-50, -110, 100, 100), AreaOf(cells[3]));
    }
}
