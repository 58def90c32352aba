using System.Net;
using System.Net.Sockets;
using System.Text;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class HttpAdapterTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly Backend backend = new(new BackendSettings(), new StandInBackend(App.PersistentDataPath));
    private readonly List<(string Text, HttpError Error, string? Payload)> answers = [];

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(false, StandInFault.Refuses, HttpError.Client, "{\"status\":\"error\"", "500 Internal Server Error")]
    [InlineData(true, StandInFault.Refuses, HttpError.Client, "500 Internal Server Error", "{\"status\":\"error\"")]
    [InlineData(false, StandInFault.Unreachable, HttpError.Client, "", "Connection refused")]
    [InlineData(true, StandInFault.Unreachable, HttpError.Network, "Connection refused", "")]
    [InlineData(false, StandInFault.Hangs, HttpError.Timeout, "Timeout", "Timeout")]
    [InlineData(true, StandInFault.Hangs, HttpError.Network, "Request timeout", "")]
    [InlineData(false, StandInFault.None, HttpError.None, "{\"status\":\"ok\"", null)]
    [InlineData(true, StandInFault.Refuses, HttpError.Client, "500 Internal Server Error", "{\"status\":\"error\"", true)]
    public void Each_request_gets_one_answer_in_a_later_frame(
        bool webRequest, StandInFault fault, HttpError error, string text, string? payload, bool onlyBytes = false)
    {
        backend.StandIn.Get<StandInTime>().Fault = fault;

        Adapter(webRequest).Get(backend.AddressOf("time"), Record, onlyBytes);
        Assert.Empty(answers);
        host.Run(20);

        var answer = Assert.Single(answers);
        Assert.Equal(error, answer.Error);
        Assert.StartsWith(text, answer.Text);
        Assert.Equal(payload == null, answer.Payload == null);
        Assert.StartsWith(payload ?? "", answer.Payload ?? "");
    }

    [Theory]
    [InlineData("/accept")]
    [InlineData("")]
    [InlineData("http://example.com/")]
    public void Unsafe_or_missing_addresses_fail_like_any_request(string url)
    {
        Adapter(webRequest: true).Get(url, Record);
        Assert.Empty(answers);
        host.Step();

        Assert.Equal(HttpError.Client, Assert.Single(answers).Error);
    }

    [Fact]
    public void A_stopped_game_does_not_run_into_its_time_out()
    {
        backend.StandIn.Get<StandInTime>().Fault = StandInFault.Hangs;
        Adapter(webRequest: false).Get(backend.AddressOf("time"), Record);

        Time.Scale = 0;
        host.Run(20);
        Assert.Empty(answers);

        Time.Scale = 1;
        host.Run(14.9f);
        Assert.Empty(answers);
        host.Run(0.2f);
        Assert.Single(answers);
    }

    /// <summary>Also for whoever asks again as soon as he hears of it.</summary>
    [Theory]
    [InlineData(16, true)]
    [InlineData(1, null)]
    public void A_request_that_nobody_waits_for_any_more_has_ended(float seconds, bool? hadEndedWhenHeard)
    {
        var server = new SilentServer();
        bool? hadEnded = null;
        IHttpAdapter http = new HttpAdapterWebRequestImpl(new CoroutineContollerImpl(), 15, new HttpClient(server));
        http.Get("https://example.com/", (_, _, _, _, _) => hadEnded = server.IsLeftAlone);
        host.Run(seconds);
        SceneAttachment.GetInstance().SceneObject.SetActive(false);

        Assert.True(server.IsLeftAlone);
        Assert.Equal(hadEndedWhenHeard, hadEnded);
    }

    [Theory]
    [InlineData("404 Not Found", "Connection: close")]
    [InlineData("307 Temporary Redirect", "Location: http://127.0.0.2:9/")] // nobody else may get what was meant for this one
    public async Task Requests_reach_a_real_server_as_they_were_given_and_no_other(string status, string header)
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var request = Serve(server, $"HTTP/1.1 {status}\r\nContent-Length: 4\r\n{header}\r\n\r\ngone");

        Adapter(webRequest: true).Post($"http://{server.LocalEndpoint}//id-mapping?a=%20b", "{\"ü\":1}", Record,
            i_headers: new Dictionary<string, string> { ["X-Test"] = "1" });
        var received = await request;
        host.Await(() => answers.Count > 0);

        Assert.StartsWith("POST //id-mapping?a=%20b HTTP/1.1\r\n", received);
        Assert.Contains("X-Test: 1\r\n", received);
        Assert.EndsWith("{\"ü\":1}", received);
        Assert.Equal((status, HttpError.Client, "gone"), Assert.Single(answers));
    }

    [Fact]
    public async Task No_server_gets_its_cookie_back()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        for (var i = 0; i < 2; i++)
        {
            var request = Serve(server, "HTTP/1.1 200 OK\r\nSet-Cookie: who=me\r\nConnection: close\r\n\r\n");
            Adapter(webRequest: true).Post($"http://{server.LocalEndpoint}/", "{}", Record);
            Assert.DoesNotContain("who=me", await request);
            host.Await(() => answers.Count > i);
        }
    }

    [Fact]
    public async Task A_task_ends_with_any_reply_and_fails_only_without_one()
    {
        IHttpAdapterAsync http = new HttpAdapterAsyncImpl(backend, 5);
        backend.StandIn.Get<StandInTime>().Fault = StandInFault.Refuses;
        Assert.Equal(HttpStatusCode.InternalServerError, (await http.Get(backend.AddressOf("time"))).StatusCode);

        backend.StandIn.Get<StandInTime>().Fault = StandInFault.Unreachable;
        var error = await Assert.ThrowsAsync<QVException>(() => http.Post(backend.AddressOf("time"), [1]));
        Assert.Equal((60400012, "[60400012] Connection refused"), (error.ErrorCode, error.Message));
        Assert.IsType<HttpRequestException>(error.RootException);
    }

    [Fact]
    public void Intervals_grow_to_their_limit()
    {
        var backOff = new ExponentialBackOff(1000, 5000, 2.5f);

        Assert.Equal([1000, 2500, 5000, 5000], Enumerable.Range(0, 4).Select(_ => backOff.Next()));
    }

    private IHttpAdapter Adapter(bool webRequest) => webRequest
        ? new HttpAdapterWebRequestImpl(new CoroutineContollerImpl(), 15, backend.Client)
        : new HttpAdapterDownloadImpl(new CoroutineContollerImpl(), 15, backend.Client);

    private void Record(string text, HttpError error, byte[]? bytes, string? payload, IReadOnlyDictionary<string, string>? headers) =>
        answers.Add((text, error, payload));

    /// <param name="end">Of the request.</param>
    internal static async Task<string> Serve(TcpListener server, string reply, string end = "}")
    {
        using var client = await server.AcceptTcpClientAsync();
        var stream = client.GetStream();
        var buffer = new byte[4096];
        var length = 0;
        while (!Encoding.UTF8.GetString(buffer, 0, length).EndsWith(end))
            length += await stream.ReadAsync(buffer.AsMemory(length));
        await stream.WriteAsync(Encoding.UTF8.GetBytes(reply));
        return Encoding.UTF8.GetString(buffer, 0, length);
    }

    private sealed class SilentServer : HttpMessageHandler
    {
        private CancellationToken request;

        public bool IsLeftAlone => request.IsCancellationRequested;

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage message, CancellationToken cancellation)
        {
            request = cancellation;
            await Task.Delay(Timeout.Infinite, cancellation);
            throw new InvalidOperationException();
        }
    }
}
