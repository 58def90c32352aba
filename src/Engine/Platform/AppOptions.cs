namespace Hollowmarch.Engine;

/// <summary>What the engine must know of the program that it runs.</summary>
/// <param name="Name">Short name in small letters; names the folders for the player's data.</param>
public sealed record AppOptions(string Name)
{
    /// <summary>The window's title.</summary>
    public string Title { get; init; } = Name;

    /// <summary>The sprite that stands for the program in the system's bars and lists.</summary>
    public string? Icon { get; init; }

    public string Version { get; init; } = "1.0.0";

    /// <summary>The folder that <see cref="Resources"/> reads; by default "content" beside the program or above it.</summary>
    public string? ContentPath { get; init; }

    /// <summary>The folder for saved data, in place of the one that the system's conventions give.</summary>
    public string? DataPath { get; init; }

    /// <summary>With these arguments the program runs its <see cref="ReminderKeeper"/>; without any it has no reminders.</summary>
    public IReadOnlyList<string> ReminderArguments { get; init; } = [];

    /// <summary>The tools of its developers may be opened in this run.</summary>
    public bool HasConsole { get; init; }
}
