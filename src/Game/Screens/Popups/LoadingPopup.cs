namespace Quorvel.Pinegrove;

/// <summary>Covers the game while it waits for the server or the shop.</summary>
public sealed class LoadingPopup : Popup
{
    public static void Build(SceneObject screen)
    {
        var wheel = Kit.Icon(screen, "icon-loading", 220);
        Kit.TextAt(screen, TextLook.PopupTitle, new Vector2(0, -190), new Vector2(900, 90)).Text = "One moment...";
        screen.Add<FadeTransition>(fade => fade.InDuration = fade.OutDuration = 0.2f);
        screen.Add<LoadingPopup>(popup => popup.darkenBackground = true);
        wheel.SceneObject.Add<AnimationPlayer>(turning =>
        {
            turning.Add(new AnimationClip("turn", 1.2f, loops: true).Rotate("", (0, 0), (1.2f, -360)));
            (turning.StartsWith, turning.Unscaled) = ("turn", true);
        });
    }
}
