using System.Globalization;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>What players are told and asked about their data, and what becomes of it; answered by finger.</summary>
public sealed class PrivacyTests : IDisposable
{
    /// <summary>The name of the button in the corner.</summary>
    private const string Cross = "Close";

    private readonly CultureInfo language = CultureInfo.CurrentUICulture;

    public void Dispose() => CultureInfo.CurrentUICulture = language;

    private static StandInCompliance Server => Backend.Current.StandIn.Get<StandInCompliance>();

    [Fact]
    public void New_players_accept_the_terms_once_in_their_language_and_again_when_these_change()
    {
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo("de-DE");
        using var game = new GameDriver(enterCamp: false, acceptsTerms: false);
        Await<NoticeDialog>(game);
        var body = Find<NoticeDialog>()!.noticeBody;
        Assert.StartsWith("Mit AKZEPTIEREN", body.PlainText);
        foreach (var link in (string[])["Nutzungsbedingungen", "Datenschutzerklärung"])
            game.Touch(body.Rect.LocalToScreen(body.PlaceOf(body.PlainText.IndexOf(link) + 3)));
        Assert.Equal(["terms-of-service.html", "policy.html"], game.Host.OpenedUrls.Select(static url => Path.GetFileName(new Uri(url).LocalPath)));
        Assert.All(game.Host.OpenedUrls, static url => Assert.True(File.Exists(new Uri(url).LocalPath)));
        Assert.False(game.IsInCamp);

        game.Press("AKZEPTIEREN");
        game.EnterCamp();
        game.RunUntil(static () => AppServices.DB.GetBool("legal_version_synced_with_server_once", false), "the servers to know");

        game.Restart();
        Assert.Null(Find<NoticeDialog>());
        Server.LegalVersion = $"{TimeUtils.GetEpochTimestamp() + 1}";
        Backend.Current.StandIn.Save();

        game.Restart(enterCamp: false);
        Await<NoticeDialog>(game);
        Assert.StartsWith("Wir haben", Find<NoticeDialog>()!.noticeBody.PlainText);
        game.Press("AKZEPTIEREN");
        game.EnterCamp();
        game.Restart();
        Assert.Empty(game.Faults);
    }

    [Theory]
    [InlineData(true, "Connection Error: The action")]
    [InlineData(false, "Something went wrong: ")]
    public void Without_a_network_or_a_browser_the_terms_can_be_accepted_and_links_say_what_is_missing(bool isOffline, string message)
    {
        using var save = new TemporarySave();
        if (isOffline)
            File.WriteAllText(Path.Combine(save.Path, BackendSettings.FileName), """{"offline":true}""");
        using var game = new GameDriver(save.Path, enterCamp: false, acceptsTerms: false);
        game.Host.HasBrowser = false;
        Await<NoticeDialog>(game);
        var body = Find<NoticeDialog>()!.noticeBody;
        game.Touch(body.Rect.LocalToScreen(body.PlaceOf(body.PlainText.IndexOf("Terms") + 2)));
        Await<ErrorDialog>(game);
        Assert.StartsWith(message, $"{Find<ErrorDialog>()!.errorTitle.PlainText}: {Find<ErrorDialog>()!.errorBody.PlainText}");
        Assert.Equal(isOffline, game.Host.OpenedUrls.Count == 0);
        game.Press("OK");
        Await<NoticeDialog>(game);
        game.Press("ACCEPT");
        game.EnterCamp();
    }

    [Theory]
    [InlineData("TERMS OF SERVICE", "terms-of-service.html")]
    [InlineData("PRIVACY POLICY", "policy.html")]
    public void The_papers_can_be_read_later_too(string button, string file)
    {
        using var game = new GameDriver();
        OpenSettings(game);
        game.Press(button);
        game.Run(0.3f);
        Assert.EndsWith(file, game.Host.OpenedUrls.Single());
    }

    /// <summary>Some have a cross, others a button that leads back.</summary>
    [Theory]
    [InlineData(Cross)]
    [InlineData("DON'T SELL MY PERSONAL INFORMATION", Cross)]
    [InlineData("DON'T SELL MY PERSONAL INFORMATION", "Turn OFF relevant ads", "Back", Cross)]
    [InlineData("SHOW MY DATA", Cross)]
    [InlineData("SHOW MY DATA", "ENTER CODE", Cross)]
    [InlineData("DELETE MY DATA", Cross)]
    [InlineData("DELETE MY DATA", "YES", Cross)]
    public void Each_dialog_can_be_left(params string[] presses)
    {
        using var game = new GameDriver();
        Server.Email = "pip@example.com"; // it has sent a code there
        OpenSettings(game);
        foreach (var press in presses)
        {
            if (press == Cross)
                game.Touch(Find<ComplianceDialog>()!.SceneObject.GetAllInChildren<Button>().Single(static button => button.SceneObject.Name == Cross).Rect.AreaOnScreen.Center);
            else
                game.Press(press);
            game.Run(ButtonRest.Loss + 0.1f);
        }
        Assert.Null(Find<ComplianceDialog>());
        Assert.False(AppServices.GDPR.IsCCPADenied());
    }

    [Fact]
    public void Players_see_their_data_after_typing_the_code_from_the_letter()
    {
        using var game = new GameDriver();
        OpenSettings(game);
        game.Press("SHOW MY DATA");
        Await<ShowMyDataDialog>(game);
        Type(game, Find<ShowMyDataDialog>()!.emailInputField, "pip@example");
        game.Press("SUBMIT");
        Assert.True(Find<ShowMyDataDialog>()!.errorMessage.SceneObject.ActiveInHierarchy);
        Type(game, Find<ShowMyDataDialog>()!.emailInputField, ".com");
        Assert.False(Find<ShowMyDataDialog>()!.errorMessage.SceneObject.ActiveInHierarchy);
        game.Press("SUBMIT");

        Await<ConfirmationDialog>(game);
        game.Press("Copy the code");
        Assert.Equal(Server.Code, App.Clipboard);
        game.Run(0.5f);
        Type(game, Find<ConfirmationDialog>()!.codeInputField, "no");
        game.Press("SUBMIT");
        Await<ErrorDialog>(game);
        game.Press("OK");

        OpenSettings(game);
        game.Press("SHOW MY DATA");
        Await<ShowMyDataDialog>(game);
        game.Press("ENTER CODE"); // the server knows the address
        Await<ConfirmationDialog>(game);
        game.Press("REQUEST NEW CODE");
        Await<ShowMyDataDialog>(game);
        game.Press("ENTER CODE");
        Await<ConfirmationDialog>(game);
        var letter = Assert.Single(Server.Outbox);
        Assert.Equal("pip@example.com", letter.To);
        Type(game, Find<ConfirmationDialog>()!.codeInputField, Server.Code!);
        Assert.Contains(Server.Code!, letter.Text);
        game.Press("SUBMIT");
        Await<SuccessDialog>(game);
        game.Press("Show the file");
        Assert.Equal(new Uri(game.DataFolder).AbsoluteUri, game.Host.OpenedUrls[^1]);
        Assert.Contains("pip@example.com", File.ReadAllText(Path.Combine(game.DataFolder, StandInBackend.CopyFileName)));
        game.Press("OK");
        game.Run(1);
        Assert.Null(Find<SuccessDialog>());
    }

    [Fact]
    public void Deleted_players_leave_nothing_behind_and_other_files_stay()
    {
        using var game = new GameDriver();
        using var log = LogFile.Open(game.DataFolder);
        var user = AppServices.User.GetUserID();
        Log.Info($"{user} plays");
        ErrorReporting.RecordException("A fault", "of no consequence");
        var foreign = Path.Combine(game.DataFolder, "holiday.txt");
        File.WriteAllText(foreign, "sun");
        using var elsewhere = new TemporarySave();
        var linked = Path.Combine(elsewhere.Path, "Snapshot");
        File.WriteAllText(linked, "not the game's");
        File.CreateSymbolicLink(Path.Combine(game.DataFolder, "Snapshot1"), linked);
        Assert.Contains(Contents(game), text => text.Contains(user));

        Delete(game);
        Await<DeletedDataDialog>(game);
        AppServices.DB.SetString("userService_UserId", user, flush: true);
        Log.Info($"{user} is still here");
        AnalyticsUtils.SendUIEvent("ok", "farewell");
        Snapshot.Instance.Take();
        game.Run(1);
        game.Press("OK");
        Assert.True(game.Host.QuitRequested);
        game.Host.Pause(true);
        game.Host.Quit();

        Assert.Equal([foreign], Directory.GetFiles(game.DataFolder, "*", SearchOption.AllDirectories));
        Assert.Equal(("sun", "not the game's"), (File.ReadAllText(foreign), File.ReadAllText(linked)));
    }

    [Fact]
    public void A_deletion_that_fails_half_way_says_so_and_can_be_repeated()
    {
        using var game = new GameDriver();
        var stubborn = new StubbornKeeper();
        ServiceLocator.Instance.LoadServices(new() { [typeof(StubbornKeeper)] = stubborn });
        Server.Fault = StandInFault.Refuses;
        Delete(game);
        Await<ErrorDialog>(game);
        game.Press("OK");
        Assert.True(AppServices.DB.GetBool("data_policy_terms_of_services_status", false));

        Server.Fault = StandInFault.None;
        Delete(game);
        game.RunUntil(static () => Scene.Current.FindByName(PlainDialog.Name) != null, "the bad news");
        game.Run(12);
        Assert.False(game.Host.QuitRequested);
        stubborn.Resists = false;
        game.Press("Try again");
        Await<DeletedDataDialog>(game);
        game.Run(11); // nobody need press anything
        Assert.True(game.Host.QuitRequested);
    }

    [Fact]
    public void Opting_out_is_reported_and_can_be_taken_back()
    {
        using var game = new GameDriver();
        OpenSettings(game);
        game.Press("DON'T SELL MY PERSONAL INFORMATION");
        game.Run(1);
        game.Press("Turn OFF relevant ads");
        game.Run(1);
        game.Press("Confirm");
        Assert.True(AppServices.GDPR.IsCCPADenied());
        game.RunUntil(static () => Server.Answers.ContainsKey("/ccpa/deny") && Server.Answers.ContainsKey("/ccpa/adjust/delete"), "the reports");

        Backend.Current.StandIn.Get<StandInLocation>().Location = "NV";
        OpenSettings(game); // whoever has chosen once can choose again anywhere
        game.Press("ENABLE LIMITED DATA SHARING");
        game.Run(1);
        game.Press("Turn ON relevant ads");
        game.Run(1);
        game.Press("Confirm");
        Assert.Equal(ConsentStatus.ACCEPT, AppServices.GDPR.GetCCPAConsentStatus());
    }

    /// <summary>The first line of the settings comes where they are opened, and each question where the last one was answered.</summary>
    [Theory]
    [InlineData(720, 1560)]
    [InlineData(1600, 900)]
    public void A_double_click_opens_one_dialog_and_answers_nothing_there(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(1);
        foreach (var text in (string[])["Privacy", "DON'T SELL MY PERSONAL INFORMATION", "Turn OFF relevant ads"])
        {
            game.Press(text);
            game.Run(0.3f);
            game.Touch(Input.Pointer);
            game.Run(1);
        }
        Assert.NotNull(Find<CCPAConsentConfirmationDialog>());
    }

    /// <summary>Whoever taps on comes to the second question, and says no there.</summary>
    [Theory]
    [InlineData(720, 1560, 0.3f)]
    [InlineData(720, 1560, 0.8f)]
    [InlineData(1600, 900, 0.5f)]
    public void Nobody_says_yes_to_deletion_unread(int width, int height, float pace)
    {
        using var game = new GameDriver(width: width, height: height);
        OpenSettings(game);
        game.Press("DELETE MY DATA");
        game.Run(0.7f);
        game.Press("YES");
        var place = Input.Pointer;
        game.Run(0.5f);
        Assert.NotNull(Find<DeleteMyDataDialog>());
        var hasComeFar = false;
        for (var taps = 0; taps < 25; taps++)
        {
            game.Touch(place);
            game.Run(pace);
            hasComeFar |= Find<DeleteMyDataConfirmationDialog>() != null;
        }
        Assert.True(hasComeFar);
        Assert.Null(Find<DeletedDataDialog>());
    }

    [Fact]
    public void A_press_beside_the_question_of_deletion_means_no()
    {
        using var game = new GameDriver();
        OpenSettings(game);
        game.Press("DELETE MY DATA");
        game.Run(1.1f);
        game.Touch(new Vector2(20, 20));
        game.Run(1);
        Assert.Null(Find<DeleteMyDataDialog>());
        Assert.Null(Find<DeleteMyDataConfirmationDialog>());
    }

    private static void Delete(GameDriver game)
    {
        OpenSettings(game);
        game.Press("DELETE MY DATA");
        game.Run(ButtonRest.Loss + 0.1f);
        game.Press("YES");
        Await<DeleteMyDataConfirmationDialog>(game);
        game.Run(ButtonRest.Loss);
        game.Press("YES");
    }

    private static void OpenSettings(GameDriver game)
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(0.7f);
        game.Press("Privacy");
        Await<PrivacySettingsDialog>(game);
    }

    private static void Await<T>(GameDriver game) where T : ComplianceDialog
    {
        game.RunUntil(static () => Find<T>() != null, typeof(T).Name);
        game.Run(1); // nobody answers before he has read
    }

    private static T? Find<T>() where T : ComplianceDialog =>
        Scene.Current.RootObjects.Select(static root => root.GetInChildren<T>()).FirstOrDefault(static dialog => dialog != null);

    private static void Type(GameDriver game, TextField field, string text)
    {
        game.Touch(field.Rect.LocalToScreen(field.Rect.Rect.Center));
        field.Focus();
        game.Host.Text(text);
        game.Run(0.1f);
    }

    private static IEnumerable<string> Contents(GameDriver game) =>
        Directory.GetFiles(game.DataFolder, "*", SearchOption.AllDirectories).Select(static file =>
        {
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            return new StreamReader(stream).ReadToEnd();
        });

    private sealed class StubbornKeeper : AbstractService, IPlayerDataKeeper
    {
        public bool Resists { get; set; } = true;

        public void ForgetPlayer()
        {
            if (Resists)
                throw new IOException("Another program holds the file");
        }
    }

    private sealed class TemporarySave : IDisposable
    {
        public string Path { get; } = Directory.CreateTempSubdirectory("save-").FullName;

        public void Dispose() => Directory.Delete(Path, recursive: true);
    }
}
