namespace Quorvel.Framework;

/// <summary>The server for A/B tests. By itself it has none; one may be written into the stand-in's file.</summary>
public sealed class StandInAbTests : StandInService
{
    public override string Name => "ab";

    /// <summary>Given to every player who asks.</summary>
    public ABTestInstanceData? Test { get; set; }

    /// <summary>What the game has answered last: "ACCEPTED", or why not.</summary>
    public string? Answered { get; set; }

    public override StandInReply Answer(StandInRequest request)
    {
        if (request is { Method: "POST", Path: "/v2/register" })
            return StandInReply.Ok(Test ?? (object)new { });
        if (Test?.TestKey is not { } key || !request.Path.StartsWith($"/v2/test/{Uri.EscapeDataString(key)}", StringComparison.Ordinal))
            return StandInReply.NotFound;
        if (request.Method == "GET")
            return StandInReply.Ok(new { testStatus = Test.TestStatus });
        var answer = QVJson.Parse(request.Body);
        var status = (string?)answer["testInstanceStatus"];
        Answered = (string?)answer["reason"] ?? status;
        return StandInReply.Ok(new { status = "ok", testKey = key, testInstanceStatus = status });
    }
}
