namespace Quorvel.Pinegrove;

/// <summary>Name, description and picture that the player sees.</summary>
[Config]
public sealed class InfoComponent : IComponent
{
    public string? name;
    public string? description;
    public string? image;
    public string? video;
}

/// <summary>A notification that calls the player back after days, hours, minutes and seconds.</summary>
[Config]
public sealed class LocalNotificationConfig : IComponent
{
    public string title;
    public string text;
    public int[] delay;
}
