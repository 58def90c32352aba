namespace Hollowmarch.Desktop.Tests;

/// <summary>A clock that stands until somebody turns it on.</summary>
internal sealed class HandClock(DateTimeOffset now) : TimeProvider
{
    private readonly List<Alarm> alarms = [];

    /// <summary>Somebody waits for a later time.</summary>
    public bool IsAwaited
    {
        get
        {
            lock (alarms)
                return alarms.Count > 0;
        }
    }

    public override DateTimeOffset GetUtcNow() => now;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var alarm = new Alarm(this, () => callback(state), now + dueTime);
        lock (alarms)
            alarms.Add(alarm);
        return alarm;
    }

    public void Advance(TimeSpan time)
    {
        List<Alarm> due;
        lock (alarms)
        {
            now += time;
            due = alarms.FindAll(alarm => alarm.Due <= now);
            alarms.RemoveAll(due.Contains);
        }
        due.ForEach(static alarm => alarm.Ring());
    }

    private sealed record Alarm(HandClock Clock, Action Ring, DateTimeOffset Due) : ITimer
    {
        public bool Change(TimeSpan dueTime, TimeSpan period) => throw new NotSupportedException();

        public void Dispose()
        {
            lock (Clock.alarms)
                Clock.alarms.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
