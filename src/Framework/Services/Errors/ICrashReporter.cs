namespace Quorvel.Framework;

public enum CrashReporterStatus { Available, Unavailable }

/// <summary>Collects what is known about faults and keeps a report of each.</summary>
public interface ICrashReporter
{
    /// <summary>The least level at which the reporter speaks of its own doings.</summary>
    LogLevel LogLevel { get; set; }

    /// <summary>Says whether reports can be kept; the answer may come on any thread.</summary>
    void CheckDependencies(Action<CrashReporterStatus> answer);

    void SetUserId(string userId);

    /// <summary>The value stands in every later report.</summary>
    void SetCustomKey(string key, string value);

    /// <summary>Remembers a line that the next reports show as what happened before.</summary>
    void Log(string message);

    void RecordException(Exception exception);

    /// <summary>Forgets everything, as the player may ask for, and records nothing more in this run.</summary>
    void DeleteReports();
}
