using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// Picture of a record as content writes it: a sprite, or an object whose picture is shown.
internal sealed class RecordImage
{
    [JsonProperty("image")]
    private string? sprite = null;

    [JsonProperty("object")]
    private string? objectId = null;

    /// Spreads the picture over the fields of its record and drops it.
    public static void Unpack(ref RecordImage? image, out string? sprite, out string? objectId)
    {
        (sprite, objectId) = (image?.sprite, image?.objectId);
        image = null;
    }
}
