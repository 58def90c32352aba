/*
 * Checks how answers of a REST server are signed and what becomes of those that are not in order.
 * Post sends an empty request through QVRESTAdapterHelper with a ScriptedAdapter in place of the
 * network, which hands back a prepared text at once. The helper parses it, compares its header
 * with the digest of Response.CreateValidationString and calls either the success or the error
 * callback.
 */
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class SignatureTests
{
    private const string Secret = "K";

    [Fact]
    public void Digest_is_base64_of_the_written_hash()
    {
        Assert.Equal("OTAwMTUwOTgzY2QyNGZiMGQ2OTYzZjdkMjhlMTdmNzI=", QVRESTUtils.SignatureDigest("abc"));
        // The parts are joined with "-" and the secret comes last. A null counts as an empty part,
        // so "a", null and K give "a--K".
        Assert.Equal(QVRESTUtils.SignatureDigest("a--K"), QVRESTUtils.createHeaderHash(Secret, ["a", null]));
        // Without parts there is no hash at all, not one of the secret alone.
        Assert.Null(QVRESTUtils.createHeaderHash(Secret, []));
    }

    [Theory]
    [InlineData("7-K", "ok", true)]
    [InlineData("7-K", "", false)]
    [InlineData("8-K", "ok", false)]
    [InlineData("7-L", "ok", false)]
    [InlineData(null, "ok", false)]
    public void Only_answers_with_the_servers_signature_succeed(string? signed, string status, bool succeeds)
    {
        // The answer below has the timestamp 7 and the secret is K, so only the digest of "7-K"
        // fits. "8-K" has another time, "7-L" another secret, and null stands for an answer
        // without a header.
        var header = signed == null ? null : QVRESTUtils.SignatureDigest(signed);
        var http = new ScriptedAdapter(QVJson.Serialize(new { responseTimestamp = 7, header, status }), HttpError.None, null);
        var (successes, errors) = Post(http);

        // The right signature is not enough: with an empty status the answer still ends in error
        // 10000.
        Assert.Equal(succeeds ? [7] : [], successes);
        Assert.Equal(succeeds ? [] : [10000], errors);
    }

    [Theory]
    [InlineData("<html>", HttpError.None, null, 10000)]
    [InlineData("", HttpError.None, null, 10000)]
    [InlineData("404 Not Found", HttpError.Client, "{\"status\":\"error\",\"errorCode\":10001,\"errorMessage\":\"?\"}", 10001)]
    [InlineData("body", HttpError.Client, "no JSON", 10000)]
    public void Whatever_else_arrives_is_one_error(string text, HttpError error, string? payload, int code)
    {
        // If the error payload is JSON, its own errorCode is passed on, here 10001. Text that
        // cannot be read, in the body or in the payload, becomes 10000.
        var (successes, errors) = Post(new ScriptedAdapter(text, error, payload));

        Assert.Empty(successes);
        Assert.Equal([code], errors);
    }

    /// <summary>
    /// ScriptedAdapter calls back before Post returns, so both lists are complete without a host to
    /// run. They also show a callback that comes twice.
    /// </summary>
    private static (List<long> Successes, List<int> Errors) Post(IHttpAdapter http)
    {
        var config = new AdapterConfig
        {
            ServiceModuleName = "test",
            SDKVersion = "1",
            URL = "https://example.com",
            Logger = QVLogger.GetLogWriter("test"),
            HttpAdapter = http,
            SharedS = Secret,
        };
        List<long> successes = [];
        List<int> errors = [];
        QVRESTAdapterHelper.DoRESTPost<Request, Response>(config, "/path", new Request(),
            (response, _) => successes.Add(response.ResponseTimestamp), (response, _) => errors.Add(response.ErrorCode));
        return (successes, errors);
    }

    private sealed class Request : QVRESTBaseRequest;

    private sealed class Response : QVRESTBaseResponse
    {
        /// <summary>
        /// The text whose digest has to match the header: timestamp 7 and secret K give "7-K".
        /// </summary>
        public override string CreateValidationString(string sharedS) => $"{ResponseTimestamp}-{sharedS}";
    }

    /// <summary>Gives the same answer to everything.</summary>
    private sealed class ScriptedAdapter(string text, HttpError error, string? errorPayload) : IHttpAdapter
    {
        public void Get(string url, HttpResponseHandler? callback, bool onlyBytes, bool withHeaders, IReadOnlyDictionary<string, string>? headers) =>
            callback?.Invoke(text, error, null, errorPayload, null);

        public void Post(string url, byte[] payload, HttpResponseHandler? callback, bool withHeaders, IReadOnlyDictionary<string, string>? headers) =>
            callback?.Invoke(text, error, null, errorPayload, null);

        public void Post(string url, string? payload, HttpResponseHandler? callback, bool withHeaders, IReadOnlyDictionary<string, string>? headers) =>
            callback?.Invoke(text, error, null, errorPayload, null);

        /// <summary>
        /// Only DoRESTPost is under test, so a PUT would be a mistake and is made to show.
        /// </summary>
        public void Put(string url, byte[] payload, HttpResponseHandler? callback, bool withHeaders, IReadOnlyDictionary<string, string>? headers) =>
            throw new NotSupportedException();

        public void Put(string url, string? payload, HttpResponseHandler? callback, bool withHeaders, IReadOnlyDictionary<string, string>? headers) =>
            throw new NotSupportedException();
    }
}
