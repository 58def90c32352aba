namespace Quorvel.Framework;

/// <summary>The server that knows where players are. Nobody is looked up: address and place are invented.</summary>
public sealed class StandInLocation : StandInService
{
    public override string Name => "location";

    public string IpAddress { get; set; } = "203.0.113.7";

    public string Country { get; set; } = "US";

    public string City { get; set; } = "Fresno";

    /// <summary>The state within the country.</summary>
    public string Location { get; set; } = "CA";

    public override StandInReply Answer(StandInRequest request) => request.Path switch
    {
        "/ip" => StandInReply.Ok(new { ipAddress = IpAddress }),
        "/ipAndLocation" => StandInReply.Ok(new { ipAddress = IpAddress, country = Country, city = City, location = Location }),
        _ => StandInReply.NotFound,
    };
}
