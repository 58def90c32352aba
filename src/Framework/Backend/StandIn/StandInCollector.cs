namespace Quorvel.Framework;

/// <summary>The collector of analytics events. It writes them down, one a line, for whoever wants to see what the game tells.</summary>
public sealed class StandInCollector(string folder) : StandInService
{
    public const string FileName = "backend-events.txt";

    private const long Limit = 4 << 20;

    private readonly RollingFile events = new(Path.Combine(folder, FileName), Limit);

    public override string Name => "collector";

    public override IReadOnlyList<string> Records => events.ReadLines();

    public override StandInReply Answer(StandInRequest request)
    {
        try
        {
            events.WriteLine(request.Body);
            return new StandInReply(200, "ok");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            events.Dispose();
            return StandInReply.Error(500, 10000, exception.Message);
        }
    }

    public override void Forget() => events.Clear();
}
