/*
 * Decides at construction whether the stored session goes on or the next one begins, by the time
 * since the stored end. EndSession must therefore have written that end before the next Session is
 * made from the same store.
 */
namespace Quorvel.Framework.Analytics;

/// <summary>
/// One sitting of the player. It is numbered, and goes on when the player comes back within
/// <see cref="IS_NEW_SESSION_AFTER_SECS"/>.
/// </summary>
public sealed class Session
{
    public const string SESSION_INDEX_KEY = "lastSessionIndex";
    public const string SESSION_START_KEY = "lastSessionStartTime";
    public const string LAST_SESSION_ENDTIME = "lastSessionEndTime";
    public const int IS_NEW_SESSION_AFTER_SECS = 300;

    private readonly DictionaryFile _persistence;
    private readonly long _sessionIndex;
    private readonly long _sessionStart;

    public Session(DictionaryFile store)
    {
        _persistence = store;
        _sessionStart = store.GetLong(SESSION_START_KEY, 0);
        _sessionIndex = store.GetLong(SESSION_INDEX_KEY, 0);
        // In an empty store the start reads 0, which forces a new session: index 0 becomes 1.
        if (!IsAdjacentSession() || _sessionStart < 1)
        {
            _sessionIndex++;
            _sessionStart = Util.GetTime();
            // Needs no flush of its own, as the index is written to the same store just below with
            // one.
            store.SetLong(SESSION_START_KEY, _sessionStart, flush: false);
        }
        store.SetLong(SESSION_INDEX_KEY, _sessionIndex, flush: true);
    }

    public void EndSession() => _persistence.SetLong(LAST_SESSION_ENDTIME, Util.GetTime(), flush: true);

    public long GetIndex() => _sessionIndex;

    /// <summary>Seconds since its start.</summary>
    public long GetSessionTime() => Util.GetTime() - _sessionStart;

    /// <summary>
    /// An absence of 299 seconds continues the session, one of 300 does not.
    /// </summary>
    public bool IsAdjacentSession() => Util.GetTime() - _persistence.GetLong(LAST_SESSION_ENDTIME, 0) < IS_NEW_SESSION_AFTER_SECS;
}
