namespace Quorvel.Pinegrove;

/// <summary>Covers the game while it waits for the server or the shop.</summary>
public sealed class LoadingPopup : Popup
{
    public override void Build()
    {
        darkenBackground = true;
        var wheel = Kit.Icon(SceneObject, "icon-loading", 220);
        Kit.TextAt(SceneObject, TextLook.PopupTitle, new Vector2(0, -190), new Vector2(900, 90)).Text = "One moment...";
        SceneObject.Add<FadeTransition>(fade => (fade.InDuration, fade.OutDuration) = (0.2f, Motion.WayOut));
        wheel.SceneObject.Add<LoadingIndicator>(static turning => turning.speed = -300);
    }
}
