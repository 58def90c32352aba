namespace Quorvel.Pinegrove;

/// <summary>Tells the player something and lets them choose. It needs none of the game's screens, so it works when they do not.</summary>
public static class PlainDialog
{
    public const string Name = "PlainDialog";
    private const int AboveEverything = 1000;

    public static bool IsOpen => Scene.Current.FindByName(Name) != null;

    /// <summary>Every choice closes the dialog.</summary>
    public static void Show(string title, string text, params ReadOnlySpan<(string Label, Action? Chosen)> choices)
    {
        const float buttonHeight = 130;
        var canvas = SceneObject.InCanvas(Name);
        canvas.Add<Canvas>().Order = AboveEverything;
        Kit.Curtain(canvas);
        var popup = PopupFrame.Build(canvas, title, new Vector2(960, 700 + choices.Length * (buttonHeight + 20)), closes: false);
        Kit.Text(popup.Content, TextLook.Name, text).Rect.Stretch(left: 30, bottom: choices.Length * (buttonHeight + 20) + 20, right: 30, top: 30);
        for (var i = 0; i < choices.Length; i++)
        {
            var chosen = choices[i].Chosen;
            var color = i == 0 ? ButtonColor.Orange : ButtonColor.Blue;
            var button = Kit.Button(popup.Content, color, choices[i].Label, new Vector2(620, buttonHeight));
            button.Image.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(620, buttonHeight), new Vector2(0, (choices.Length - 1 - i) * (buttonHeight + 20)));
            button.Button.SceneObject.Add<ButtonRest>();
            button.Button.Clicked += () =>
            {
                canvas.Destroy();
                LetLightBack();
                chosen?.Invoke();
            };
        }
    }

    private static void LetLightBack()
    {
        UIManager.Instance?.keptSpot.Keep();
        var canvas = SceneObject.InCanvas("Leaving");
        canvas.Add<Canvas>().Order = AboveEverything;
        canvas.Add<CanvasGroup>(static group => group.BlocksRaycasts = false);
        Tween.Alpha(Kit.Curtain(canvas), 0, Motion.WayOut).OnComplete(canvas.Destroy);
    }
}
