using System.Net;
using System.Net.Sockets;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class SignInTests : IDisposable
{
    /// <summary>
    /// Belongs to the test and not to the framework, so it outlives the restarts within a test.
    /// </summary>
    private readonly TemporaryFolder folder = new();
    private readonly List<string> told = [];
    private FrameworkHost framework;

    /// <summary>The account that the player chooses when asked; nothing to cancel.</summary>
    private int? choice = 0;

    public SignInTests() => framework = StartFramework();

    public void Dispose()
    {
        // The framework goes first because it works in the folder that is deleted next.
        framework.Dispose();
        folder.Dispose();
    }

    private static StandInSocial Network => Backend.Current.StandIn.Get<StandInSocial>();

    private static IPersistencyService Store => ServiceLocator.Instance.GetService<IPersistencyService>();

    [Fact]
    public void A_player_who_has_signed_in_once_is_known_at_every_start()
    {
        var facebook = Facebook();
        Assert.Equal(["INIT_COMPLETE"], told);

        // Both callbacks may be null; the result is then seen only through the events.
        facebook.Login(null, null);
        framework.Host.Run(1);
        Assert.Equal(["INIT_COMPLETE", "asked", "LOGGED_IN", "facebook-self-loaded", "facebook-friends-loaded"], told);
        // Choice 0 is Maple Reed. Her two friends do not include herself.
        Assert.Equal(("Maple Reed", 2, true), (facebook.GetMe()!.Name, facebook.GetFriends()!.Length, facebook.GetMe()!.IsSelf()));

        facebook = FacebookAtTheNextStart();
        // No "asked" in this list: the second start signs in from what was kept. After the logout
        // below, a start ends with INIT_COMPLETE.
        Assert.Equal(["INIT_COMPLETE", "LOGGED_IN", "facebook-self-loaded", "facebook-friends-loaded"], told);

        facebook.Logout(null, null);
        Assert.Equal((false, false, null), (facebook.IsBound(), facebook.IsLoggedIn(), facebook.GetUserId()));
        FacebookAtTheNextStart();
        Assert.Equal(["INIT_COMPLETE"], told);
    }

    /// <summary>The network has forgotten a player who is still bound.</summary>
    [Theory]
    [InlineData(1, "INIT_COMPLETE asked LOGGED_IN facebook-self-loaded facebook-friends-loaded")]
    [InlineData(null, "INIT_COMPLETE asked")]
    public void A_bound_player_is_asked_again_and_may_refuse(int? choice, string expected)
    {
        this.choice = choice;
        // Only the store says that the player is bound, and the network has no session, so
        // initializing has to ask for an account.
        Store.SetBool("facebookBound", true);
        var facebook = Facebook();
        Assert.Equal(expected, string.Join(' ', told));
        // A refusal does not undo the binding, which leaves the player bound but not signed in.
        Assert.True(facebook.IsBound());
    }

    [Theory]
    [InlineData(StandInFault.Refuses)]
    [InlineData(StandInFault.Babbles)]
    [InlineData(StandInFault.Unreachable)]
    public void A_network_in_trouble_is_told_and_harms_nothing(StandInFault fault)
    {
        // Set before the service is made, so that initializing meets the fault too.
        Network.Fault = fault;
        var facebook = Facebook();
        facebook.Login(null, null);
        framework.Host.Run(1);
        Assert.Equal("FACEBOOK_PROVIDER_ERROR", told[^1]);
        // The sign-in itself succeeds and binds the player; only the player's data cannot be
        // loaded, hence the missing GetMe.
        Assert.Equal((true, null), (facebook.IsBound(), facebook.GetMe()));
        // The access token must not reach the log, not even as part of a reported error.
        Assert.DoesNotContain(framework.Lines, line => line.Contains(facebook.GetCurrentAccessToken()!));
    }

    [Fact]
    public void A_player_who_wants_to_be_forgotten_is_signed_out()
    {
        Facebook().Login(null, null);
        framework.Host.Run(1);
        Backend.Current.StandIn.ForgetPlayer();
        Assert.Null(Network.Session);
    }

    [Fact]
    public void Friends_are_ranked_and_seen()
    {
        var facebook = Facebook();
        facebook.Login(null, null);
        framework.Host.Run(1);
        facebook.SetScore(1500, () => told.Add("set"), null);
        framework.Host.Run(1);
        // The caller's own callback comes before the event.
        Assert.Equal(["set", "SCORE_UPDATE"], told[^2..]);

        ScoredFBUser[]? ranking = null;
        facebook.GetScoredFriends(includeSelf: true, friends => ranking = friends, null);
        framework.Host.Run(1);
        // Highest score first, with the player among the friends. Juniper Holt shows that a score
        // of 0 is listed too.
        Assert.Equal(["Maple Reed 1500", "Otto Fern 1250", "Juniper Holt 0"], ranking!.Select(static friend => $"{friend.Name} {friend.Score}"));

        Texture? picture = null;
        facebook.GetMyPicture(loaded => picture = loaded, null);
        framework.Host.Run(1);
        Assert.Equal((200, 200), (picture!.Width, picture.Height));
        // Within the hour both are there without a question.
        Network.Fault = StandInFault.Hangs;
        Texture? again = null;
        facebook.GetMyPicture(loaded => again = loaded, null);
        // The host has not run since the question, so the answer must have come within the call,
        // and Same demands the very same object.
        Assert.Same(picture, again);
        var score = 0L;
        // Uses the score that the ranking above has brought along; the hanging network could not
        // give it.
        facebook.GetScore("1002", known => score = known, null);
        Assert.Equal(1250, score);
    }

    [Fact]
    public async Task A_picture_that_lies_elsewhere_is_fetched_from_there()
    {
        // Port 0 lets the system choose a free port, which LocalEndpoint tells once the listener
        // has started.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        // The three dollar signs make three braces the mark for a value, so the single braces of
        // the JSON stay as they are. The framework has to be started anew to work with this file.
        File.WriteAllText(Path.Combine(folder.Path, BackendSettings.FileName), $$$"""{"hosts": {"social": "http://{{{server.LocalEndpoint}}}"}}""");
        framework.Dispose();
        framework = StartFramework();
        // Puts a session in place directly, as the new start has no signed-in player.
        Network.Session = new SocialToken("shared", "1001", []);
        var place = $"{StandInBackend.Address}social/1001/picture?access_token=shared";
        var request = HttpAdapterTests.Serve(server, $"HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: {place}\r\n\r\n", end: "\r\n\r\n");
        Texture? picture = null;
        new PictureImplementation(new LocalSocialSdk(Choose)).GetPicture("1001", loaded => picture = loaded, null);
        Assert.Contains("access_token=", await request);
        // The picture arrives through the host, so the host has to go on running after the
        // listener has answered.
        framework.Host.Await(() => picture != null);
    }

    [Fact]
    public void Who_cancels_a_further_permission_stays_signed_in()
    {
        var sdk = new LocalSocialSdk(Choose);
        sdk.Initialize(static () => { });
        framework.Host.Step();
        FacebookRequests.LoginWithPublishPermissions(sdk, ["publish"], () => told.Add("granted"), () => told.Add("failed"));
        framework.Host.Run(0.1f);
        // Adds the granted permissions themselves to the list, which is where "publish" in the
        // expected order comes from.
        FacebookRequests.Permissions(sdk, told.AddRange, static () => { });
        framework.Host.Run(0.5f);

        choice = null;
        FacebookRequests.LoginWithPublishPermissions(sdk, ["more"], () => told.Add("still here"), () => told.Add("failed"));
        FacebookRequests.LoginWithReadPermissions(sdk, ["more"], () => told.Add("?"), () => told.Add("?"));
        framework.Host.Run(0.1f);
        // With no account chosen, the publish request still reports success, "still here", because
        // the player remains signed in. The read request calls neither callback, so the list ends
        // with its "asked" and holds no "?".
        Assert.Equal(["asked", "granted", "publish", "asked", "still here", "asked"], told);
    }

    [Fact]
    public void A_player_who_opts_out_limits_what_the_network_may_do()
    {
        Store.SetInt("ccpa_status", (int)ConsentStatus.DENY);
        Facebook().Login(null, null);
        framework.Host.Run(1);
        // The denial was stored before the sign-in and is applied without an event.
        Assert.Equal(["LDU"], Network.DataProcessingOptions);

        Store.SetInt("ccpa_status", (int)ConsentStatus.ACCEPT);
        // A change while the game runs takes effect through this event, which makes the adapter
        // look at the stored status again.
        EventDispatcher.DispatchEvent("ccpa-consent-change");
        Assert.Empty(Network.DataProcessingOptions);
    }

    [Fact]
    public void An_Apple_ID_signs_in_until_it_is_taken_back()
    {
        var sdk = new LocalAppleSignInSdk(Choose);
        ServiceLocator.Instance.LoadServices(new() { [typeof(IApple)] = new AppleAdapterService(sdk) });
        var apple = ServiceLocator.Instance.GetService<IApple>();
        // The listeners have to be there before Initialize, or INIT_COMPLETE would be missed.
        foreach (var kind in Enum.GetValues<AppleEvent>())
            apple.AddListener(kind, () => told.Add($"{kind}"));
        apple.Initialize();

        choice = null;
        apple.Login(null, cancelled => told.Add($"cancelled {cancelled}"));
        framework.Host.Run(0.1f);
        choice = 1;
        apple.Login(() => told.Add("success"), null);
        framework.Host.Run(0.1f);
        // Cancelling calls the error callback with true and then raises APPLE_ADAPTER_ERROR. A
        // success calls its callback first and then raises LOGGED_IN.
        Assert.Equal(["INIT_COMPLETE", "asked", "cancelled True", "APPLE_ADAPTER_ERROR", "asked", "success", "LOGGED_IN"], told);
        // The spaces in the name are expected: it is passed on as the account gives it, not
        // trimmed.
        Assert.Equal((" Otto  Fern ", "otto@example.com", true), (apple.GetMe()!.Name, apple.GetMe()!.Email, apple.IsBound()));

        sdk.Revoke();
        // The revocation is noticed when the state is asked for. The event comes before the
        // callback, and the binding is gone afterwards.
        apple.GetIdCredentialState(state => told.Add($"{state}"), null);
        framework.Host.Run(0.1f);
        Assert.Equal(["CREDENTIALS_REVOKED", "Revoked"], told[^2..]);
        Assert.False(apple.IsBound());
    }

    /// <summary>
    /// The list is emptied after the old framework is gone and before the new one starts, so it
    /// tells only of the new start.
    /// </summary>
    private IFacebook FacebookAtTheNextStart()
    {
        framework.Dispose();
        told.Clear();
        framework = StartFramework();
        return Facebook();
    }

    private FrameworkHost StartFramework()
    {
        var host = new FrameworkHost(folder.Path);
        FrameworkHost.Start();
        return host;
    }

    private IFacebook Facebook()
    {
        ServiceLocator.Instance.LoadServices(new()
        {
            [typeof(IFacebook)] = new FacebookAdapterService(new LocalSocialSdk(Choose), "public_profile", "user_friends"),
        });
        var facebook = ServiceLocator.Instance.GetService<IFacebook>();
        foreach (var kind in Enum.GetValues<FacebookEvent>())
            facebook.AddListener(kind, () => told.Add($"{kind}"));
        // These two come through the EventDispatcher and not through the service's own listeners.
        // After a restart they are told once and not twice, so the listeners of the earlier start
        // are gone by then.
        foreach (var name in (string[])["facebook-self-loaded", "facebook-friends-loaded"])
            EventDispatcher.AddEventListener(name, (_, _) => told.Add(name));
        facebook.Initialize();
        framework.Host.Run(1);
        return facebook;
    }

    /// <summary>
    /// Answers within the call. The number is an index into the names, and null means that the
    /// player cancels. As "choice" is read at that moment, a test can change it between two
    /// sign-ins.
    /// </summary>
    private void Choose(IReadOnlyList<string> names, Action<int?> chosen)
    {
        told.Add("asked");
        chosen(choice);
    }
}
