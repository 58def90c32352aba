namespace Quorvel.Framework;

/// <summary>What the social network said of each player, for an hour.</summary>
internal sealed class HourCache<T>
{
    private const long Seconds = 3600;

    private readonly Dictionary<string, (T Value, long Timestamp)> entries = [];

    public void Store(string id, T value) => entries[id] = (value, TimeUtils.GetTime());

    public bool TryGet(string id, out T value)
    {
        var isThere = entries.TryGetValue(id, out var entry);
        value = entry.Value;
        return isThere && TimeUtils.GetTime() - entry.Timestamp < Seconds;
    }
}
