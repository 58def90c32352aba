using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class WidgetTests : ScreenFixture
{
    [Fact]
    public void Ray_meets_what_is_seen_front_to_back()
    {
        var back = Touchable("back");
        var front = Touchable("front");
        var onTop = Box("on top", 100, 100);
        onTop.Add<Canvas>(canvas => canvas.Order = 5);
        var lifted = Touchable("lifted", onTop);
        onTop.SetAsFirstSibling();
        var see = Touchable("see-through");
        see.Add<CanvasGroup>(group => group.BlocksRaycasts = false);
        Touchable("shrunk to nothing").Transform.LocalScale = Vector3.Zero;
        Touchable("decoration").Need<Image>().RaycastTarget = false;
        var round = Touchable("round");
        round.Need<Image>().RaycastFilter = point => point.Length() < 50;
        var window = Box("window", 20, 20, 60);
        window.Add<Mask>();
        Touchable("cut off", window);

        Assert.Equal([lifted, round, front, back], Hits(Vector2.Zero));
        Assert.Equal([lifted, front, back], Hits(new Vector2(-49, -49)));
        front.Transform.Rotation = 45;
        Assert.Equal([lifted, back], Hits(new Vector2(-49, -49)));
        front.SetActive(false);
        Assert.Empty(Hits(new Vector2(0, 300)));

        IEnumerable<SceneObject> Hits(Vector2 point)
        {
            var found = new List<Graphic>();
            ScreenRay.Cast(Screen.Size / 2 + point, found);
            return found.Select(graphic => graphic.SceneObject);
        }
    }

    [Fact]
    public void Button_clicks_once_and_only_when_it_may()
    {
        var (button, clicks) = AddButton("button");
        var listener = button.SceneObject.Add<Listener>();
        var middle = ScreenPointOf(button.SceneObject);

        Host.Click(middle);
        Assert.Equal(1, clicks());

        Host.Touch(0, middle);
        Host.Step();
        Assert.True(button.IsPressed);
        Assert.True(Input.Fingers[0].IsOverScreens);
        Host.Move(0, middle + new Vector2(300, 0));
        Host.Release(0, middle + new Vector2(300, 0));
        Host.Run(0.1f);
        Assert.Equal((1, false), (clicks(), button.IsPressed));

        // It glides away under a still finger, which has let go of nothing.
        Host.Touch(0, middle);
        Host.Step();
        button.Rect.AnchoredPosition += new Vector2(300, 0);
        Host.Release(0, middle + new Vector2(3, 0));
        Host.Run(0.1f);
        Assert.Equal((2, false), (clicks(), button.IsPressed));
        button.Rect.AnchoredPosition -= new Vector2(300, 0);

        // Another window takes the focus.
        Host.Touch(0, middle);
        Host.Step();
        Input.Post(InputEvent.Lost);
        Host.Run(0.1f);
        Assert.Equal((2, false), (clicks(), button.IsPressed));

        var group = Root.Add<CanvasGroup>(rules => rules.Interactable = false);
        listener.Heard = "";
        Host.Click(middle);
        Assert.Equal((2, "down up click "), (clicks(), listener.Heard));
        group.Interactable = true;
        button.Interactable = false;
        Host.Click(middle);
        Assert.Equal(2, clicks());
    }

    [Fact]
    public void Buttons_in_the_world_are_met_behind_the_screens()
    {
        var camera = new SceneObject("Camera").Add<WorldCamera>();
        camera.Transform.Position = new Vector3(50, 20);
        var tile = new SceneObject("tile");
        tile.Transform.Position = new Vector3(51, 21);
        var sign = SceneObject.InCanvas("sign", tile);
        sign.Add<WorldCanvas>();
        sign.Rect.Size = new Vector2(128, 128);
        sign.Add<Image>();
        var clicks = 0;
        sign.Add<Button>(button => button.Clicked += () => clicks++);
        var place = camera.WorldToScreen(new Vector2(51.6f, 21.6f));

        Assert.Equal(new Vector3(51, 21), sign.Transform.Position);
        Assert.Equal(camera.WorldToScreen(new Vector2(51, 21)), ScreenPointOf(sign));
        Host.Click(place);
        Assert.Equal(1, clicks);
        Host.Click(camera.WorldToScreen(new Vector2(51.7f, 21)));
        Box("curtain", 5000, 5000).Add<Image>();
        Host.Click(place);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Arrow_keys_move_the_selection_and_enter_clicks()
    {
        var (left, leftClicks) = AddButton("left", -200);
        var (_, rightClicks) = AddButton("right", 200);
        AddButton("far", 0, 900);

        left.Select();
        Host.Key(Key.Right);
        Host.Key(Key.Enter);
        Assert.Equal((0, 1), (leftClicks(), rightClicks()));
        Host.Key(Key.Right);
        Host.Key(Key.Left);
        Host.Key(Key.Enter);
        Assert.Equal((1, 1), (leftClicks(), rightClicks()));
    }

    [Fact]
    public void List_scrolls_glides_and_comes_back()
    {
        var window = Box("window", 300, 400);
        window.Add<Image>();
        window.Add<Mask>();
        var content = Box("content", 300, 10, parent: window);
        content.Rect.PlaceAt(new Vector2(0.5f, 1), new Vector2(300, 10));
        content.Add<StackLayout>(stack => stack.Vertical = true);
        content.Add<FitContent>();
        var clicks = 0;
        for (var i = 0; i < 10; i++)
        {
            var row = Box($"row {i}", 300, 200, parent: content);
            row.Add<Image>();
            row.Add<Button>(button => button.Clicked += () => clicks++);
        }
        var area = window.Add<ScrollArea>(scroll => scroll.Content = content.Rect);
        Assert.Equal(0, area.Progress);

        var finger = Screen.Size / 2 + new Vector2(0, -150);
        Host.Touch(0, finger);
        Host.Step();
        for (var i = 1; i <= 10; i++)
        {
            Host.Move(0, finger + new Vector2(0, i * 30));
            Host.Step();
        }
        var dragged = content.Rect.AnchoredPosition.y;
        Assert.Equal(300, dragged, 1f);
        Host.Release(0, finger + new Vector2(0, 300));
        Host.Run(2);
        Assert.True(content.Rect.AnchoredPosition.y > dragged + 50, "it glides on");
        Assert.Equal(0, clicks);

        Host.Click(finger);
        Assert.Equal(1, clicks);

        Host.Touch(0, finger);
        Host.Step();
        Host.Move(0, finger + new Vector2(0, -4000));
        Host.Run(0.5f);
        Assert.True(content.Rect.AnchoredPosition.y < 0, "a finger pulls it beyond its end");
        Host.Release(0, finger + new Vector2(0, -4000));
        Host.Run(2);
        Assert.Equal(0, content.Rect.AnchoredPosition.y, 0.5f);

        area.Progress = 0.5f;
        Assert.Equal(800, content.Rect.AnchoredPosition.y, 0.5f);

        // The finger is lost in the middle of a swift pull.
        Host.Touch(0, finger);
        Host.Step();
        Host.Move(0, finger + new Vector2(0, 200));
        Host.Step();
        Host.LoseFocus();
        Host.Run(1);
        Assert.Equal(1000, content.Rect.AnchoredPosition.y, 0.5f);
    }

    [Fact]
    public void Text_field_writes_selects_and_pastes()
    {
        var box = Box("field", 300, 60);
        box.Add<Image>();
        var field = box.Add<TextField>(text => text.Label = Box("text", 280, 60, parent: box).Add<Label>());
        var submitted = "";
        field.Submitted += text => submitted = text;

        Host.Text("lost");
        Host.Step();
        Host.Click(ScreenPointOf(box));
        Host.Text("Hello 😀");
        Host.Step();
        Host.Key(Key.Backspace);
        Host.Text("wor\nld");
        Host.Step();
        Assert.Equal("Hello world", field.Text);

        Input.Post(InputEvent.KeyDown(Key.Control));
        Host.Key(Key.Backspace);
        Assert.Equal("Hello ", field.Text);
        Host.Key(Key.A);
        Host.Key(Key.X);
        Host.Key(Key.V);
        Host.Key(Key.V);
        Input.Post(InputEvent.KeyUp(Key.Control));
        Assert.Equal("Hello Hello ", field.Text);

        Host.Key(Key.Home);
        Host.Key(Key.Delete);
        Host.Key(Key.Enter);
        Assert.Equal("ello Hello ", submitted);
        // All in one slow frame.
        Host.Text("!?");
        Input.Post(InputEvent.KeyDown(Key.Backspace));
        Host.Text(".");
        Input.Post(InputEvent.KeyDown(Key.Enter));
        Host.Text(" ");
        Host.Step();
        Assert.Equal(("!.ello Hello ", "!. ello Hello "), (submitted, field.Text));
        Host.Key(Key.Backspace);
        Host.Key(Key.Backspace);
        Host.Key(Key.Backspace);

        Host.Key(Key.Escape);
        Host.Text("lost");
        Host.Step();
        Assert.Equal((false, "ello Hello "), (field.IsFocused, field.Text));
    }

    /// <summary>All of it comes in one frame.</summary>
    [Fact]
    public void A_shortcut_counts_however_quickly_it_is_typed()
    {
        var field = Box("field", 300, 60).Add<TextField>(static text => text.Text = "old");
        field.Focus();
        foreach (var input in (InputEvent[])[InputEvent.KeyDown(Key.Control), InputEvent.KeyDown(Key.A), InputEvent.KeyUp(Key.A), InputEvent.KeyUp(Key.Control)])
            Input.Post(input);
        Host.Text("new");
        Host.Step();
        Assert.Equal("new", field.Text);
    }

    private SceneObject Touchable(string name, SceneObject? parent = null)
    {
        var box = Box(name, 100, 100, parent: parent);
        box.Add<Image>();
        return box;
    }

    private (Button Button, Func<int> Clicks) AddButton(string name, float x = 0, float y = 0)
    {
        var box = Box(name, 100, 100, x, y);
        box.Add<Image>();
        var clicks = 0;
        var button = box.Add<Button>(added => added.Clicked += () => clicks++);
        return (button, () => clicks);
    }

    private sealed class Listener : Behaviour, IPointerDown, IPointerUp, IPointerClick
    {
        public string Heard { get; set; } = "";

        public void OnPointerDown(PointerEvent pointer) => Heard += "down ";

        public void OnPointerUp(PointerEvent pointer) => Heard += "up ";

        public void OnPointerClick(PointerEvent pointer) => Heard += "click ";
    }
}
