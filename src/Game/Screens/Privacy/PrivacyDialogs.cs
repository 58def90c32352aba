using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// How the privacy dialogs look. What they say and do belongs to the framework, which asks for this canvas before anything
/// else of the game is there. Two answers always look the same: nobody is talked into one.
/// </summary>
public static class PrivacyDialogs
{
    private const string CanvasPath = "ComplianceCanvas";

    /// <summary>Above the splash screen, below the plain dialogs.</summary>
    internal const int Order = 500;

    private const float PanelWidth = 961;
    private const float Width = 805;
    private const float ButtonHeight = 140;

    private static readonly Vector2 HalfButton = new(390, ButtonHeight);
    private static readonly Vector2 WideButton = new(520, ButtonHeight);
    private static readonly Color Complaint = Color.FromHex("b3173f");

    public static void Register() => Templates.Register(CanvasPath, Build, inCanvas: true);

    private static void Build(SceneObject canvas)
    {
        canvas.Add<Canvas>().Order = Order;
        canvas.Add<ComplianceDialogController>(controller =>
        {
            controller.QVLogo = Resources.LoadSprite("scenes@logo");
            controller.noticeDialog = Add<NoticeDialog>(canvas, Notice);
            controller.gdprConsentDialog = Add<ConsentDialog>(canvas, Consent);
            controller.ccpaConsentDialog = Add<CCPAConsentDialog>(canvas, CCPAConsent);
            controller.ccpaConsentConfirmationDialog = Add<CCPAConsentConfirmationDialog>(canvas, CCPAConsentConfirmation);
            controller.privacySettingsDialog = PrivacySettingsLayout.Add(canvas);
            controller.showMyDataDialog = Add<ShowMyDataDialog>(canvas, ShowMyData);
            controller.confirmationDialog = Add<ConfirmationDialog>(canvas, Confirmation);
            controller.successDialog = Add<SuccessDialog>(canvas, Success);
            controller.deleteMyDataDialog = Add<DeleteMyDataDialog>(canvas, DeleteMyData);
            controller.deleteMyDataConfirmationDialog = Add<DeleteMyDataConfirmationDialog>(canvas, DeleteMyDataConfirmation);
            controller.deletedDataDialog = Add<DeletedDataDialog>(canvas, DeletedData);
            controller.errorDialog = Add<ErrorDialog>(canvas, Error);
            var wheel = Kit.Icon(canvas, "icon-loading", 220).SceneObject;
            wheel.Add<LoadingIndicator>(static turning => turning.speed = -300);
            wheel.SetActive(false);
            controller.loadingIndicator = wheel;
        });
        canvas.Add<PrivacyShade>();
    }

    private static SceneObject Add<T>(SceneObject canvas, Action<T, SceneObject> build) where T : ComplianceDialog, new()
    {
        var place = SceneObject.InCanvas(typeof(T).Name, canvas, active: false);
        place.Rect.Stretch();
        place.Add<T>(dialog => dialog.LayOut = () =>
        {
            build(dialog, place);
            // It stays inside the window, and is as large as that allows.
            place.Add<WideWindowScale>(scale => scale.Body = place.Children[^1].Rect);
        });
        return place;
    }

    private static void Notice(NoticeDialog dialog, SceneObject place)
    {
        var group = Column(Kit.Box(place, "Group", new Vector2(PanelWidth, 0)), 84);
        var logo = Kit.Icon(group, (Sprite?)null, 0, "Logo");
        dialog.logo = logo;
        logo.Rect.SizeDelta = new Vector2(760, 434);
        var (_, content, title, _, _) = Panel(group, closes: false);
        dialog.noticeTitle = title!;
        dialog.noticeBody = Body(content, 42);
        dialog.acceptButton = Buttons(content, (ButtonColor.Orange, WideButton))[0];
    }

    private static void Consent(ConsentDialog dialog, SceneObject place)
    {
        var (_, content, title, _, _) = Panel(place, closes: false);
        dialog.consentTitle = title!;
        dialog.consentBody = Body(content, 38, TextAlign.Left);
        dialog.footerOk = Column(Kit.Box(content, "FooterOk"), 30);
        var card = Kit.Card(dialog.footerOk, new Vector2(Width, 170)).SceneObject;
        dialog.consentStatusTitle = Kit.Text(card, TextLook.Name with { Size = 50 }, align: TextAlign.Left);
        dialog.consentStatusTitle.Rect.Stretch(left: 64, bottom: 14, right: 300);
        dialog.consentChangeStatusButton = Switch(card);
        dialog.okButton = Buttons(dialog.footerOk, (ButtonColor.Blue, WideButton))[0];
        dialog.footerAllowDeny = Column(Kit.Box(content, "FooterAllowDeny"), 0);
        (dialog.denyButton, dialog.acceptButton) = Pair(dialog.footerAllowDeny);
    }

    private static void CCPAConsent(CCPAConsentDialog dialog, SceneObject place)
    {
        var (_, content, _, close, _) = Panel(place, title: null);
        dialog.ccpaConsentTitle = NoTitle(content);
        dialog.ccpaConsentBody = Body(content, 38, TextAlign.Left);
        dialog.okButton = Buttons(content, (ButtonColor.Blue, new Vector2(640, ButtonHeight)))[0];
        dialog.closeButton = close!;
    }

    private static void CCPAConsentConfirmation(CCPAConsentConfirmationDialog dialog, SceneObject place)
    {
        var content = Panel(place, title: null, closes: false).Content;
        dialog.ccpaConsentTitle = NoTitle(content);
        dialog.ccpaConsentBody = Body(content, 40);
        (dialog.cancelButton, dialog.confirmButton) = Pair(content);
    }

    private static void ShowMyData(ShowMyDataDialog dialog, SceneObject place)
    {
        var (_, content, title, close, _) = Panel(place);
        dialog.showMyDataTitle = title!;
        dialog.closeButton = close!;
        dialog.showMyDataBody = Body(content, 36, TextAlign.Left);
        (dialog.emailTitle, dialog.emailInputField, dialog.errorMessage) = Field(content);
        (dialog.enterCodeButton, dialog.submitButton) = Pair(content);
    }

    private static void Confirmation(ConfirmationDialog dialog, SceneObject place)
    {
        var (_, content, title, close, _) = Panel(place);
        dialog.confirmationTitle = title!;
        dialog.closeButton = close!;
        dialog.confirmationBody = Body(content, 36, TextAlign.Left);
        (dialog.codeTitle, dialog.codeInputField, dialog.errorMessage) = Field(content);
        (dialog.requestNewCodeButton, dialog.submitButton) = Pair(content);
    }

    private static void Success(SuccessDialog dialog, SceneObject place) =>
        (dialog.successTitle, dialog.successBody, dialog.okButton) = Message(place);

    private static void DeletedData(DeletedDataDialog dialog, SceneObject place) =>
        (dialog.deletedDataTitle, dialog.deletedDataBody, dialog.okButton) = Message(place);

    private static void Error(ErrorDialog dialog, SceneObject place) =>
        (dialog.errorTitle, dialog.errorBody, dialog.okButton) = Message(place);

    private static void DeleteMyData(DeleteMyDataDialog dialog, SceneObject place)
    {
        var (_, content, title, close, _) = Panel(place);
        dialog.deleteMyDataTitle = title!;
        dialog.closeButton = close!;
        dialog.deleteMyDataBody = Body(content, 40);
        dialog.deleteMyDataConfirmationBody = Line(content, TextLook.Name with { Size = 42 });
        (dialog.yesButton, dialog.cancelButton) = Pair(content);
        dialog.yesButton.SceneObject.Need<ButtonRest>().whenShown = ButtonRest.Loss;
    }

    private static void DeleteMyDataConfirmation(DeleteMyDataConfirmationDialog dialog, SceneObject place)
    {
        var (_, content, _, close, _) = Panel(place, title: null);
        dialog.deleteMyDataConfirmationTitle = Line(content, TextLook.Name with { Size = 56 });
        dialog.closeButton = close!;
        dialog.deleteMyDataConfirmationBody = Body(content, 40);
        dialog.deleteMyDataConfirmationConfirmationBody = Line(content, TextLook.Name with { Size = 44 });
        (dialog.cancelButton, dialog.yesButton) = Pair(content); // whoever taps on from the first "YES" meets "CANCEL"
        dialog.yesButton.SceneObject.Need<ButtonRest>().whenShown = ButtonRest.Loss;
    }

    /// <summary>Something to know, and one button that says so. Titles can be long here, so they stand inside.</summary>
    private static (Label Title, Label Body, Button Ok) Message(SceneObject place)
    {
        var content = Panel(place, title: null, closes: false).Content;
        return (Line(content, TextLook.Name with { Size = 56 }), Body(content, 40), Buttons(content, (ButtonColor.Blue, WideButton))[0]);
    }

    /// <summary>A frame that is as high as what stands in it: the languages need very different room.</summary>
    /// <param name="title">None leaves out the ribbon.</param>
    private static PopupFrame Panel(SceneObject parent, string? title = "", bool closes = true)
    {
        var frame = PopupFrame.Build(parent, title, new Vector2(PanelWidth, 0), closes);
        var panel = frame.Panel.SceneObject;
        foreach (var part in panel.Children)
        {
            if (part != frame.Content)
                part.Add<LayoutElement>(static element => element.Ignore = true);
        }
        panel.Add<StackLayout>(stack => (stack.Vertical, stack.Padding) = (true, new Padding(78, 88, 78, title == null ? 110 : 150)));
        panel.Add<FitContent>();
        Column(frame.Content, 44);
        return frame;
    }

    private static SceneObject Column(SceneObject place, float spacing)
    {
        place.Add<StackLayout>(stack => (stack.Vertical, stack.Spacing) = (true, spacing));
        place.Add<FitContent>(static fit => fit.Horizontal = true);
        return place;
    }

    private static Label Body(SceneObject content, float size, TextAlign align = TextAlign.Center)
    {
        var body = Line(content, TextLook.Body with { Size = size, Color = Palette.Readable.Values.First() }, align);
        body.Recolored = Palette.Readable;
        body.UnderlinesLinks = true;
        body.RaycastTarget = true;
        body.SceneObject.Add<TextClickHandler>();
        return body;
    }

    /// <summary>A text as wide as the panel allows, and as high as it needs to be.</summary>
    private static Label Line(SceneObject content, TextLook look, TextAlign align = TextAlign.Center)
    {
        var label = Kit.Text(content, look, align: align);
        label.AutoSize = false;
        label.SceneObject.Add<LayoutElement>(static element => element.Preferred = new Vector2(Width, -1));
        return label;
    }

    /// <summary>The tables leave these titles empty.</summary>
    private static Label NoTitle(SceneObject content)
    {
        var title = Line(content, TextLook.Name);
        title.SceneObject.SetActive(false);
        return title;
    }

    private static (Label Title, TextField Field, Label Error) Field(SceneObject content)
    {
        var group = Column(Kit.Box(content, "Input"), 10);
        var title = Line(group, TextLook.Name with { Size = 40 }, TextAlign.Left);
        var field = Kit.Field(group, new Vector2(Width, ButtonHeight));
        field.Label!.FontSize = 54;
        // The place is always there, so that nothing jumps when the complaint comes.
        var error = Kit.Text(Kit.Box(group, "Complaint", new Vector2(Width, 50)), new TextLook(34, Complaint), align: TextAlign.Left);
        return (title, field, error);
    }

    private static (Button First, Button Second) Pair(SceneObject content) =>
        Buttons(content, (ButtonColor.Blue, HalfButton), (ButtonColor.Blue, HalfButton)) is [var first, var second] ? (first, second) : default;

    private static List<Button> Buttons(SceneObject content, params ReadOnlySpan<(ButtonColor Color, Vector2 Size)> buttons)
    {
        var row = Kit.Box(content, "Buttons", new Vector2(Width, ButtonHeight));
        row.Add<StackLayout>(static stack => stack.Spacing = Width - 2 * HalfButton.x);
        List<Button> made = [];
        foreach (var (color, size) in buttons)
            made.Add(Kit.Button(row, color, "", size).Button);
        made.ForEach(static button => button.SceneObject.Add<ButtonRest>(static rest => rest.whenShown = ButtonRest.Answer)); // one dialog comes where the last one was answered
        return made;
    }

    /// <summary>The handle's two places are given in the measure of a switch half as large.</summary>
    private static Button Switch(SceneObject card)
    {
        var size = new Vector2(108, 60);
        var place = Kit.Box(card, "Switch", size * 2);
        place.Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-150, 5));
        place.Add<Image>(static area => area.Color = Color.Clear); // takes the finger
        var art = Kit.Box(place, "Art", size);
        art.Transform.LocalScale = new Vector3(2, 2, 1);
        var (off, on) = (Kit.Icon(art, "toggle-off", 0), Kit.Icon(art, "toggle-on", 0));
        off.Rect.SizeDelta = on.Rect.SizeDelta = size;
        on.SceneObject.SetActive(false);
        var room = Kit.Box(art, "Room", new Vector2(48, 60));
        room.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(32, 0));
        var handle = Kit.Icon(room, "toggle-knob-off", 0);
        handle.Rect.SizeDelta = new Vector2(48, 60);
        handle.Rect.AnchoredPosition = new Vector2(-2, 0);
        var button = Kit.Pressable(place);
        place.Add<SwitchButton>(toggle =>
        {
            toggle.backgroundOff = off.SceneObject;
            toggle.backgroundOn = on.SceneObject;
            toggle.handle = handle.SceneObject;
            toggle.onToggle += isOn => handle.Sprite = Kit.UiSprite(isOn ? "toggle-knob-on" : "toggle-knob-off");
        });
        return button;
    }
}
