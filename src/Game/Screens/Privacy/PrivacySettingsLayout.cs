using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The privacy settings. The dialog gives its own height and moves two of its rows, in a measure of its own.</summary>
internal static class PrivacySettingsLayout
{
    /// <summary>Canvas units for one unit of the dialog.</summary>
    private const float Scale = 1.5f;

    private static readonly Vector2 RowSize = new(556, 96);
    private static readonly Vector2 HalfRowSize = new(270, 96);
    private static readonly Vector2 Top = new(0.5f, 1);
    private static readonly Vector2 Bottom = new(0.5f, 0);

    public static SceneObject Add(SceneObject canvas)
    {
        var window = Kit.Box(canvas, "PrivacySettings");
        window.Rect.Stretch();
        var place = SceneObject.InCanvas(nameof(PrivacySettingsDialog), window, active: false);
        place.Rect.SizeDelta = new Vector2(640, 760);
        place.Transform.LocalScale = new Vector3(Scale, Scale, 1);
        // The logo stands out above, so the rest hangs a little lower than the middle.
        place.Rect.AnchoredPosition = new Vector2(0, -90);
        window.Add<WideWindowScale>(scale => scale.Body = place.Rect);
        place.Add<PrivacySettingsDialog>(dialog => dialog.LayOut = () => Build(dialog, place));
        return place;
    }

    private static void Build(PrivacySettingsDialog dialog, SceneObject place)
    {
        var panel = Kit.Framed(place, Frame.Panel with { Scale = Frame.Panel.Scale / Scale }, default);
        panel.Rect.Stretch();
        dialog.termsOfServiceButton = Row(panel.SceneObject, "icon-orders", RowSize, Top, new Vector2(0, -216));
        dialog.privacySettingsButton = Row(panel.SceneObject, "icon-privacy", RowSize, Top, new Vector2(0, -324));
        dialog.changeCCPAConsentButton = Row(panel.SceneObject, "icon-lock", RowSize, Bottom, default);
        dialog.changeGDPRConsentStatusButton = Row(panel.SceneObject, "icon-settings", RowSize, Bottom, default);
        foreach (var row in (ReadOnlySpan<Button>)[dialog.changeCCPAConsentButton, dialog.changeGDPRConsentStatusButton])
            row.Rect.Pivot = new Vector2(0.375f, 0.5f); // the dialog's places count from there
        dialog.showMyDataButton = Row(panel.SceneObject, "icon-info", HalfRowSize, Bottom, new Vector2(-143, 112));
        dialog.deleteMyDataButton = Row(panel.SceneObject, "icon-close", HalfRowSize, Bottom, new Vector2(143, 112));
        dialog.logo = Kit.Icon(panel.SceneObject, (Sprite?)null, 0, "Logo");
        dialog.logo.Rect.SizeDelta = new Vector2(420, 240);
        dialog.logo.Rect.AnchorMin = dialog.logo.Rect.AnchorMax = Top;
        dialog.logo.Rect.AnchoredPosition = new Vector2(0, 8);
        dialog.closeButton = Kit.CloseButton(panel.SceneObject).Button;
        dialog.closeButton.Rect.SizeDelta /= Scale;
        dialog.closeButton.Rect.CenterAt(Vector2.One, new Vector2(-26, -18));
        Kit.Box(place.Parent!, "Beside").Add<BesideWindow>(beside => beside.cross = dialog.closeButton);
    }

    private static Button Row(SceneObject panel, string icon, Vector2 size, Vector2 anchor, Vector2 offset)
    {
        var card = Kit.Framed(panel, Frame.Card with { Scale = Frame.Card.Scale / Scale }, size, "Row");
        card.Rect.CenterAt(anchor, offset);
        Kit.Icon(card.SceneObject, icon, 58).Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(48, 3));
        var label = Kit.Text(card.SceneObject, new TextLook(25, Palette.Title), align: TextAlign.Left);
        var isWide = size == RowSize;
        label.Rect.Stretch(left: 90, bottom: 16, right: isWide ? 62 : 18, top: 8);
        if (isWide)
            Kit.Icon(card.SceneObject, "icon-next", 34).Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-34, 3));
        card.SceneObject.Add<ButtonRest>(); // two lead out of the game
        return Kit.Pressable(card.SceneObject);
    }
}
