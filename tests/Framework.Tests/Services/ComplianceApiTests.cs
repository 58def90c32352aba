using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class ComplianceApiTests : IDisposable
{
    private readonly FrameworkHost framework = new();

    public ComplianceApiTests()
    {
        ContextBuilder.Create().BeginContext("GDPRClientService").PutData("HashSecretCode", Backend.Current.Secrets.Get(Secrets.Compliance));
        FrameworkHost.Start();
        framework.Host.Run(0.1f);
    }

    public void Dispose() => framework.Dispose();

    private static StandInCompliance Server => Backend.Current.StandIn.Get<StandInCompliance>();

    [Theory]
    [InlineData("English", "A-1.0-English-P-100-1.1.1-U-K")]
    [InlineData(null, "A-1.0--P-100-1.1.1-U-K")]
    public void Requests_are_signed_over_their_fields_in_order(string? language, string signed)
    {
        var request = new AcceptToSRESTRequest
        {
            AppID = "A",
            AppVersion = "1.0",
            Language = language,
            Platform = "P",
            RequestTimestamp = 100,
            SDKVersion = "1.1.1",
            UserID = "U",
        };
        Assert.Equal(QVRESTUtils.SignatureDigest(signed), QuorvelComplianceAPIAdapter.createHeaderHash(request, "K"));
    }

    /// <summary>What somebody else has signed, or nobody, never counts as an answer.</summary>
    [Fact]
    public void Game_and_server_believe_only_each_other()
    {
        var friend = new QuorvelComplianceAPIAdapter();
        Context.GetInstance().PutData("GDPRClientService", "HashSecretCode", "guessed", updateIfExists: true);
        var stranger = new QuorvelComplianceAPIAdapter();

        Assert.Equal("ok", Ask(friend));
        Assert.Equal("error", Ask(stranger));
        Server.Fault = StandInFault.Babbles;
        Assert.Equal("error", Ask(friend));
        Assert.Single(Server.Answers);
    }

    [Theory]
    [InlineData("{\"status\":\"ok\",\"header\":\"H\",\"userdata\":{}}")]
    [InlineData("{\"status\":\"ok\",\"header\":\"H\"}")]
    [InlineData("{\"status\":\"ok\",\"header\":\"H\",\"userdata\":{\"appId\":\"A\",\"appVersion\":\"1\",\"language\":\"E\",\"platform\":\"P\",\"userId\":\"U\"}}")]
    public void A_record_that_is_not_complete_is_no_record(string reply) => Assert.False(QVRESTUtils.Read<GetUserDataRESTResponse>(reply)!.Validate());

    [Fact]
    public void A_code_can_be_guessed_five_times_and_grows_old()
    {
        var api = new QuorvelComplianceAPIAdapter();
        Server.Email = "pip@example.com";
        for (var i = 0; i < 5; i++)
        {
            (Server.Code, Server.CodeSent) = ("123456", TimeUtils.GetEpochTimestamp());
            Assert.Equal("error", Verify(api, "000000"));
        }
        Assert.Equal("error", Verify(api, "123456"));
        (Server.CodeTries, Server.CodeSent) = (0, TimeUtils.GetEpochTimestamp() - 1000);
        Assert.Equal("error", Verify(api, "123456"));
        (Server.CodeTries, Server.CodeSent) = (0, TimeUtils.GetEpochTimestamp());
        Assert.Equal("ok", Verify(api, "123456"));
    }

    /// <summary>The newer choices have reports of their own, which may be lost.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false, ConsentStatus.DENY)]
    [InlineData(false, ConsentStatus.DENY, ConsentStatus.ACCEPT)]
    public void An_answer_counts_only_for_the_choice_that_it_belongs_to(bool isKnown, params ConsentStatus[] newer)
    {
        var store = new ComplianceStore(ServiceLocator.Instance.GetService<IPersistencyService>());
        var reports = new ComplianceReports(store, ServiceLocator.Instance.GetService<IUserService>(), new QuorvelComplianceAPIAdapter(), QVLogger.GetLogWriter("test"));
        store.GDPRStatus = store.CCPAStatus = ConsentStatus.ACCEPT;
        reports.syncGDPRStatusIfNecessary();
        reports.syncCCPAStatusIfNecessary();
        foreach (var choice in newer)
            store.GDPRStatus = store.CCPAStatus = choice;
        framework.Host.Run(1);
        Assert.Equal((isKnown, isKnown), (store.GDPRSynced, store.CCPASynced));
    }

    private string Ask(QuorvelComplianceAPIAdapter api) => Wait(answer =>
        api.AcceptToS(Fill(new AcceptToSRESTRequest()), (_, _) => answer("ok"), (_, _) => answer("error")));

    private string Verify(QuorvelComplianceAPIAdapter api, string code) => Wait(answer => api.VerifyEmailForShowPersonalData(
        Fill(new VerifyEmailForShowPersonalDataRESTRequest { Email = "pip@example.com", EmailVerificationCode = code }),
        (_, _) => answer("ok"), (_, _) => answer("error")));

    private string Wait(Action<Action<string>> ask)
    {
        List<string> answers = [];
        ask(answers.Add);
        for (var i = 0; answers.Count == 0 && i < 1000; i++)
            framework.Host.Step();
        return Assert.Single(answers);
    }

    private static T Fill<T>(T request) where T : ComplianceRESTRequest
    {
        request.AppID = "A";
        request.AppVersion = "1";
        request.Language = "English";
        request.Platform = "P";
        request.SDKVersion = "1";
        request.UserID = "U";
        return request;
    }
}
