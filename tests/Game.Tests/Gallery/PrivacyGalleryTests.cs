using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using SkiaSharp;
using Xunit;
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Hollowmarch.Game.Tests;

/// <summary>Draws a page for each privacy dialog with all its languages. They land in artifacts/gallery, to be looked at.</summary>
public sealed class PrivacyGalleryTests
{
    private const int Columns = 5;

    /// <summary>Asking for a font takes a while.</summary>
    private static readonly HashSet<char> Seen = [];

    private static readonly (string Name, DialogType Type, Dictionary<DialogOptions, object?> Options)[] Dialogs =
    [
        ("notice", DialogType.Notice, []),
        ("notice-existing", DialogType.Notice, new() { [DialogOptions.EXISTING_PLAYER_FIRST_TIME_AFTER_ORVANTA] = true }),
        ("notice-amended", DialogType.Notice, new() { [DialogOptions.IS_LEGAL_AMENDED_SINCE_CLIENT_ACCEPTS] = true }),
        ("consent", DialogType.GDPRConsent, new() { [DialogOptions.SHOW_WITH_ALLOW_DENY] = true }),
        ("consent-switch", DialogType.GDPRConsent, new() { [DialogOptions.GDPR_CONSENT_STATUS] = ConsentStatus.ACCEPT }),
        ("settings", DialogType.PrivacySettings, []),
        ("settings-out", DialogType.PrivacySettings, new() { [DialogOptions.CCPA_CONSENT_STATUS] = ConsentStatus.DENY, [DialogOptions.SKIP_GDPR_CONSENT] = true }),
        ("ccpa", DialogType.CCPAConsent, []),
        ("ccpa-out", DialogType.CCPAConsent, new() { [DialogOptions.CCPA_CONSENT_STATUS] = ConsentStatus.DENY }),
        ("ccpa-confirm", DialogType.CCPAConsentConfirmation, []),
        ("ccpa-confirm-out", DialogType.CCPAConsentConfirmation, new() { [DialogOptions.CCPA_CONSENT_STATUS] = ConsentStatus.DENY }),
        ("show", DialogType.ShowMyData, new() { [DialogOptions.SHOW_ENTER_EMAIL_ERROR] = true }),
        ("code", DialogType.Confirmation, new() { [DialogOptions.CONFIRMATION_EMAIL] = "pip@example.com" }),
        ("success", DialogType.Success, []),
        ("delete", DialogType.DeleteMyData, []),
        ("delete-again", DialogType.DeleteMyDataConfirmation, []),
        ("deleted", DialogType.DeletedData, []),
        ("error", DialogType.Error, []),
        ("connection", DialogType.Error, new() { [DialogOptions.CONNECTION_ERROR] = true }),
    ];

    [Theory]
    [InlineData(405, 877, true)]
    [InlineData(1280, 720, false)]
    public void Every_dialog_speaks_every_language_and_nothing_is_cut_or_missing(int width, int height, bool draws)
    {
        using var host = new HeadlessHost(width, height);
        PrivacyDialogs.Register();
        var canvas = Templates.Load("ComplianceCanvas")!.Instantiate();
        var controller = canvas.Need<ComplianceDialogController>();
        foreach (var (name, type, options) in Dialogs)
        {
            using var page = SKSurface.Create(new SKImageInfo(width * Columns, height * 2));
            var languages = Enum.GetValues<SupportedLanguage>();
            for (var i = 0; i < languages.Length; i++)
            {
                Translator.SwitchTranslation(languages[i]);
                controller.ShowDialog(type, options);
                host.Run(0.4f);
                Check(canvas, $"{name} in {languages[i]}");
                if (draws)
                    page.Canvas.DrawImage(Picture(host), i % Columns * width, i / Columns * height, SKSamplingOptions.Default);
                controller.ShowDialog(DialogType.None);
            }
            if (draws)
                File.WriteAllBytes(GalleryFolder.File($"privacy-{name}"), page.Snapshot().Encode().ToArray());
        }
        GameProgram.Reset();
    }

    private static SKImage Picture(HeadlessHost host)
    {
        var file = GalleryFolder.File("privacy");
        host.Picture(file);
        var picture = SKImage.FromEncodedData(file);
        File.Delete(file);
        return picture;
    }

    private static void Check(SceneObject canvas, string where)
    {
        foreach (var label in canvas.GetAllInChildren<Label>())
        {
            var (text, room) = (label.TextSize, label.Rect.Size);
            // Letters rarely use all of their line.
            Assert.True(text.x <= room.x + 1 && text.y <= room.y * 1.2f + 4, $"{where}: \"{label.PlainText}\" takes {text}, and there is {room}");
            foreach (var letter in label.PlainText.Where(Seen.Add))
                Assert.True(char.IsWhiteSpace(letter) || SKFontManager.Default.MatchCharacter(letter) != null, $"{where}: no font has {letter}");
        }
        foreach (var part in canvas.GetAllInChildren<Image>())
        {
            var (lower, upper) = (part.Rect.LocalToScreen(new Vector2(part.Rect.Rect.X, part.Rect.Rect.Y)), part.Rect.LocalToScreen(new Vector2(part.Rect.Rect.XMax, part.Rect.Rect.YMax)));
            Assert.True(lower.x >= 0 && lower.y >= 0 && upper.x <= Screen.Width && upper.y <= Screen.Height, $"{where}: {part.SceneObject.Path} stands out of the window");
        }
    }
}
