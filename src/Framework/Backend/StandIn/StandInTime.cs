namespace Quorvel.Framework;

/// <summary>The time server.</summary>
public sealed class StandInTime : StandInService
{
    public override string Name => "time";

    /// <summary>Seconds by which the server's clock is ahead of this computer's.</summary>
    public long Offset { get; set; }

    public override StandInReply Answer(StandInRequest request) =>
        StandInReply.Ok(new { status = "ok", responseTimestamp = TimeUtils.GetEpochTimestamp() + Offset });
}
