using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class RestAdapterTests : IDisposable
{
    private readonly FrameworkHost framework = new();

    public void Dispose() => framework.Dispose();

    [Theory]
    [InlineData(QVEnvironment.PRODUCTION, true, "ok")]
    [InlineData(QVEnvironment.PRODUCTION, false, "error 10000")]
    [InlineData(QVEnvironment.TEST, true, "error 10000")]
    public void Requests_go_to_the_environments_server_and_end_once(QVEnvironment configured, bool skipValidation, string outcome)
    {
        FrameworkHost.Start();
        // With an address for TEST only, the request ends in error 10000 even though validation is
        // skipped: the environment in use has none.
        var adapter = new TimeAdapter(new() { [configured] = Backend.Current.AddressOf("") });
        List<string> outcomes = [];

        adapter.DoHttpAdapterGET<GetUTCTimeAPIResponse>("time",
            (response, text) => outcomes.Add(response.RawResponse == text ? response.Status! : "raw text missing"),
            (response, _) => outcomes.Add($"error {response.ErrorCode}"), skipValidation);
        framework.Host.Run(1);

        Assert.Equal([outcome], outcomes);
    }

    private sealed class TimeAdapter(Dictionary<QVEnvironment, string> addresses) : AbstractQVRESTAdapter(addresses, "K", false)
    {
        /// <summary>
        /// An initializer runs before the base constructor, but it reads Backend.Current, so the
        /// framework has to be started before a TimeAdapter is made.
        /// </summary>
        protected override IHttpAdapter httpAdapter { get; } =
            new HttpAdapterDownloadImpl(new CoroutineContollerImpl(), 15, Backend.Current.Client);

        protected override string serviceModuleName => "time";

        protected override string sdkVersion => "1";
    }
}
