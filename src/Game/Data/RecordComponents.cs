namespace Quorvel.Pinegrove;

/// Name, description and picture that the player sees.
[Config]
public sealed class InfoComponent : IComponent
{
    public string? name;
    public string? description;
    public string? image;
    public string? video;
}

/// A notification that calls the player back after days, hours, minutes and seconds.
[Config]
public sealed class LocalNotificationConfig : IComponent
{
    public string title;
    public string text;
    public int[] delay;
}
