using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Web;

namespace Quorvel.Framework;

/// <summary>The server that knows whom nobody may sell anything.</summary>
public sealed class StandInRisk(Secrets secrets) : StandInService
{
    public override string Name => "risk";

    public List<string> RejectedAddresses { get; set; } = [];

    /// <summary>Given instead of "screen" or "reject".</summary>
    public string? Action { get; set; }

    public override StandInReply Answer(StandInRequest request)
    {
        var parts = HttpUtility.ParseQueryString(request.Query);
        var (message, signature) = (parts["msg"] ?? "", parts["sig"] ?? "");
        if (request.Path != OFACOrvantaAPIWebAdapter.Path)
            return StandInReply.NotFound;
        // Checked before the message is decoded, so only a message signed with the shared secret
        // reaches the parser.
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(OFACOrvantaAPIWebAdapter.Sign(message, secrets)), Encoding.UTF8.GetBytes(signature)))
            return StandInReply.Ok(new { success = false, error = "The signature is wrong" });
        var address = (string?)QVJson.Parse(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(message)))["ip_address"] ?? "";
        // A set Action wins over the list, whatever the address.
        return StandInReply.Ok(new { success = true, action = Action ?? (RejectedAddresses.Contains(address) ? "reject" : "screen") });
    }
}
