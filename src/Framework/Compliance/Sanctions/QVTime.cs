namespace Quorvel.Framework;

public interface IQVTime
{
    /// <summary>Seconds that go on while the game is minimised or slowed down.</summary>
    float GetRealtimeSinceStartup();

    float GetTimeSinceLevelLoad();
}

public sealed class QVTime : IQVTime
{
    public float GetRealtimeSinceStartup() => (float)Time.SinceStart;

    /// <summary>The game has one scene for its whole run.</summary>
    public float GetTimeSinceLevelLoad() => (float)Time.Now;
}
