namespace Quorvel.Pinegrove;

/// <summary>The name of a land that the player has just got, over the mist that lifts from it. It comes and goes by itself.</summary>
public static class LandRibbon
{
    private const float Height = 560;
    private const float HeightInWideWindow = 300;
    private const float TimeToRead = 3.2f;

    public static void Show(string land)
    {
        var room = Kit.Box(UIManager.Instance!.SceneObject, "Land");
        room.Rect.Stretch();
        room.Add<WideWindowScale>();
        var group = room.Add<CanvasGroup>();
        group.BlocksRaycasts = false;
        var place = Kit.Box(room, "Place");
        place.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, Screen.IsWide ? -HeightInWideWindow : -Height));
        Kit.Icon(place, "glow-soft", 900).Color = Palette.Glow;
        var confetti = Confetti.Build(place);
        Kit.Ribbon(place, land, 760);
        Kit.TextAt(place, TextLook.Outlined(48), new Vector2(0, -110), new Vector2(900, 80)).Text = "All yours! Drag things over.";
        place.Transform.LocalScale = Vector3.Zero;
        Tween.Scale(place, 1, 0.45f).Ease(Easing.Functions.BackEaseOut);
        confetti.Throw();
        Tween.Alpha(group, 0, 0.4f).Delay(TimeToRead).OnComplete(room.Destroy);
    }
}
