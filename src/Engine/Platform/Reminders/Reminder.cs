namespace Hollowmarch.Engine;

/// <summary>A note that the desktop shows while the program is away.</summary>
/// <param name="Id">A later one with the same number takes its place.</param>
/// <param name="Due">In universal time.</param>
public sealed record Reminder(int Id, string Title, string Text, DateTime Due)
{
    /// <summary>The path of a picture.</summary>
    public string? Icon { get; init; }

    /// <summary>Shown again each time that so much more time has passed.</summary>
    public TimeSpan? Every { get; init; }

    /// <summary>The note stays when the player has clicked it.</summary>
    public bool IsResident { get; init; }
}
