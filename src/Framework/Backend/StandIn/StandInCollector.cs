namespace Quorvel.Framework;

/// <summary>The collector of analytics events. It writes them down, one a line, for whoever wants to see what the game tells.</summary>
public sealed class StandInCollector(string folder) : StandInService
{
    public const string FileName = "backend-events.txt";

    private const long Limit = 4 << 20;

    /// <summary>Bytes of what an earlier run of the game told last.</summary>
    private const int Remembered = 1 << 14;

    private readonly RollingFile events = new(Path.Combine(folder, FileName), Limit);

    private string[]? toldBefore;

    public override string Name => "collector";

    public override IReadOnlyList<string> Records => events.ReadLines();

    public override StandInReply Answer(StandInRequest request)
    {
        try
        {
            toldBefore ??= ReadToldBefore();
            // A game that was killed before it heard our answer tells its last event again.
            if (!toldBefore.Contains(WithoutDelay(request.Body)))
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

    private string[] ReadToldBefore()
    {
        var end = events.ReadEnd(Remembered);
        // The game ended in the middle of a line.
        if (end != "" && !end.EndsWith('\n'))
            events.WriteLine("");
        return WithoutDelay(end).Split(System.Environment.NewLine);
    }

    /// <summary>An event that could not be sent at once says so in "o", and is still the same.</summary>
    private static string WithoutDelay(string told) => told.Replace("\"o\":\"0\"", "\"o\":\"1\"");
}
