namespace Quorvel.Framework;

/// <summary>
/// Tells the player that the application cannot start, and lets them quit. It stands on the engine alone, because at
/// this moment nothing else may be there.
/// </summary>
public static class StartErrorScreen
{
    private const int AboveEverything = int.MaxValue;

    public static void Show(string reason)
    {
        var canvas = SceneObject.InCanvas("StartErrorScreen");
        canvas.Add<Canvas>().Order = AboveEverything;
        canvas.Add<Image>().Color = Color.FromHex("fbe6bf");

        AddText("Title", canvas, "The game cannot start", 72, Color.FromHex("5a3220")).PlaceAt(Middle, new Vector2(950, 200), new Vector2(0, 400));
        var log = LogFile.Current is { } file ? $"\n\nThe log tells more:\n{file.Path}" : "";
        AddText("Reason", canvas, reason + log, 36, Color.FromHex("8a5a3a")).PlaceAt(Middle, new Vector2(950, 500), new Vector2(0, 50));

        var button = SceneObject.InCanvas("Quit", canvas);
        button.Rect.PlaceAt(Middle, new Vector2(420, 150), new Vector2(0, -350));
        button.Add<Image>().Color = Color.FromHex("a55f32");
        button.Add<Button>().Clicked += App.Quit;
        AddText("Text", button, "Quit", 56, Color.White).Stretch();
    }

    private static Vector2 Middle => new(0.5f, 0.5f);

    private static RectTransform AddText(string name, SceneObject parent, string text, float size, Color color)
    {
        var place = SceneObject.InCanvas(name, parent);
        place.Add<Label>(label =>
        {
            label.ReadsTags = false;
            label.Text = text;
            label.FontSize = size;
            label.Color = color;
        });
        return place.Rect;
    }
}
