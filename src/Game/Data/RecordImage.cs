using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// <summary>Picture of a record as content writes it: a sprite, or an object whose picture is shown.</summary>
internal sealed class RecordImage
{
    [JsonProperty("image")]
    private string? sprite = null;

    [JsonProperty("object")]
    private string? objectId = null;

    /// <summary>Spreads the picture over the fields of its record and drops it.</summary>
    public static void Unpack(ref RecordImage? image, out string? sprite, out string? objectId)
    {
        (sprite, objectId) = (image?.sprite, image?.objectId);
        image = null;
    }
}
