using Newtonsoft.Json;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Loads the configuration files at the start.</summary>
public sealed class ContentLoader
{
#if DEBUG
    private const bool IsDevelopmentBuild = true;
#else
    private const bool IsDevelopmentBuild = false;
#endif

    /// <summary>Milliseconds that a frame waits for a file. Without an end the window would seem dead while a disk is slow.</summary>
    private const int LongestWait = 500;

    private static Task<List<ConfigRecord>>[]? filesAhead;

    private readonly LogWriter logger = QVLogger.GetLogWriter("DataService");

    /// <summary>Whoever works on the content must see its faults; a player's game goes on without the broken component.</summary>
    internal bool StopsAtContentFaults { get; init; } = IsDevelopmentBuild;

    /// <summary>
    /// Loads the configuration files one after another, over some frames. The progress is the place of the file, the number
    /// of files and how much of this one is there. A file that cannot be used ends the loading with onFailed.
    /// </summary>
    public void LoadGameData(Action<int, int, float>? progression = null, Action? onComplete = null, Action<Exception>? onFailed = null) =>
        SceneAttachment.AttachCoroutine(LoadFiles(progression, onComplete, onFailed));

    /// <summary>
    /// Starts to read all configuration files on other threads, so that loading finds them done. Best called before the
    /// window opens, which takes its time.
    /// </summary>
    public static void ReadAhead()
    {
        var context = Contexts.sharedInstance.config;
        filesAhead = [.. Constants.ResourceKey.DATA_FILES.Select(file => Task.Run(() =>
            ConfigManager.Read(Resources.LoadText(file.path) ?? throw new FileNotFoundException("there is no such file"), context)))];
    }

    private IEnumerator<Wait?> LoadFiles(Action<int, int, float>? progression, Action? onComplete, Action<Exception>? onFailed)
    {
        var isReadAhead = filesAhead != null;
        if (!isReadAhead)
            ReadAhead();
        var reading = filesAhead!;
        filesAhead = null;
        var files = Constants.ResourceKey.DATA_FILES;
        for (var i = 0; i < files.Length; i++)
        {
            logger.Info("Loading " + files[i].path);
            // The player sees the number of a file that is on its way, and of the first. What waits ready needs no frame of its own.
            for (var isReady = i > 0 && isReadAhead && reading[i].IsCompleted; !isReady; isReady = Task.WaitAny([reading[i]], LongestWait) == 0)
            {
                progression?.Invoke(i, files.Length, 0);
                yield return null;
            }
            logger.Info("Deserializing " + files[i].path);
            if (LoadFile(files[i], reading[i]) is { } error)
            {
                onFailed?.Invoke(error);
                yield break;
            }
        }
        logger.Info("Data is loaded!");
        onComplete?.Invoke();
    }

    /// <summary>Gives the fault that makes the file useless, or null.</summary>
    private Exception? LoadFile(Constants.ResourceKey.DataFile file, Task<List<ConfigRecord>> reading)
    {
        try
        {
            var records = ConfigManager.Add(reading.GetAwaiter().GetResult(), StopsAtContentFaults ? null : error => Report(error));
            file.postFunction?.Invoke(records);
            return null;
        }
        catch (Exception error)
        {
            return Report(error);
        }

        JsonException Report(Exception error)
        {
            var fault = new JsonException($"{file.path}: {error.Message}", error);
            ErrorReporting.RecordException(fault);
            return fault;
        }
    }
}
