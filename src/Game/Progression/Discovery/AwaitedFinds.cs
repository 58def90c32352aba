namespace Quorvel.Pinegrove;

/// <summary>
/// What somebody has wished for before the player ever had one. The wish makes it known, but finding it is still a first time.
/// </summary>
internal static class AwaitedFinds
{
    private const string Key = "awaited_finds";
    private const char Separator = ',';

    private static string[] Ids
    {
        get => GameServices.Data.DB.Get(Key, "")!.Split(Separator, StringSplitOptions.RemoveEmptyEntries);
        // Written with the next save, as the discovery book is.
        set => GameServices.Data.DB.Set(Key, string.Join(Separator, value), flush: false);
    }

    public static void Add(string id) => Ids = [.. Ids, id];

    /// <returns>Whether it was awaited.</returns>
    public static bool Remove(string id)
    {
        var ids = Ids;
        if (!ids.Contains(id))
            return false;
        Ids = [.. ids.Where(other => other != id)];
        return true;
    }
}
