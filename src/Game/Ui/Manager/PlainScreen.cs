namespace Quorvel.Pinegrove;

/// <summary>Holds the place of a screen whose own template does not exist yet: a villager says what is still missing.</summary>
public static class PlainScreen
{
    private const float FaceSize = 270;

    public static void Panel(SceneObject screen) => screen.Add<Panel>();

    public static Action<SceneObject> Popup(string title, string villager, string words) => screen =>
    {
        var frame = Kit.PopupScreen(screen, title, new Vector2(920, 530));
        var place = Kit.Box(frame.Content, "Villager");
        place.Rect.PlaceAt(new Vector2(0, 0.5f), new Vector2(FaceSize, FaceSize), new Vector2(0, 14));
        Kit.Portrait(place, Resources.LoadSprite($"actors@{villager}_portrait"), FaceSize);
        Kit.Text(frame.Content, TextLook.Body with { Size = 38 }, words, TextAlign.Left).Rect.Stretch(left: FaceSize + 36, bottom: 26);
        screen.Add<Popup>(popup => (popup.darkenBackground, popup.closeButton) = (true, frame.Close));
    };
}
