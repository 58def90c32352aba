namespace Quorvel.Pinegrove;

/// <summary>Picture of a record as content writes it: a sprite, or an object whose picture is shown.</summary>
internal sealed record RecordImage(string? Image, string? Object);
