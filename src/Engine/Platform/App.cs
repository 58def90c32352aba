using System.Globalization;

namespace Hollowmarch.Engine;

/// <summary>The running program: where its files are, whom it speaks to, and its end.</summary>
public static class App
{
    public const int UsualFrameRate = 60;

    private const string Content = "content";

    private static AppOptions? options;
    private static IPlatform? platform;
    private static SceneObject? persistentObject;
    private static (string Url, double Hand) lastShown;

    /// <summary>True while the window is minimised. No frame runs then.</summary>
    public static bool IsPaused { get; internal set; }

    /// <summary>The program's name as its users know it.</summary>
    public static string Title => Options.Title;

    internal static string? Icon => Options.Icon;

    public static string Version => Options.Version;

    /// <summary>The content folder. It is the same for a whole run, on whatever thread somebody asks.</summary>
    public static string ContentPath { get => field ?? FindContent(); private set; }

    /// <summary>The folder for everything that outlives the run. It exists.</summary>
    public static string PersistentDataPath { get => field ?? throw NotRunning(); private set; }

    /// <summary>
    /// The system's language and country, such as "en_US"; that is also the answer of a system without any. A language without
    /// a country gives "de_".
    /// </summary>
    public static string Locale
    {
        get
        {
            var parts = CultureInfo.CurrentCulture.Name.Split('-');
            const int lengthOfScript = 4;
            return parts[0] == "" ? "en_US" : $"{parts[0]}_{parts.Skip(1).FirstOrDefault(static part => part.Length < lengthOfScript)}";
        }
    }

    /// <summary>The system's language as an English word. Chinese comes as "ChineseSimplified" or "ChineseTraditional".</summary>
    public static string Language => LanguageOf(CultureInfo.CurrentUICulture);

    public static string? Clipboard => Platform.Clipboard;

    public static NetworkState Network => Platform.Network;

    /// <summary>Whether the program was started with the tools of its developers.</summary>
    public static bool HasConsole => Options.HasConsole;

    public static DeviceFacts Device => Platform.Device;

    /// <summary>Charge from 0 to 1; 1 for a machine without a battery.</summary>
    public static float BatteryLevel => Platform.BatteryLevel;

    public static Gyroscope Gyroscope => Platform.Gyroscope;

    /// <summary>An object that is always there, for routines and behaviours that belong to no part of the scene.</summary>
    public static SceneObject PersistentObject =>
        persistentObject.Exists() ? persistentObject : persistentObject = new SceneObject("Persistent");

    /// <summary>Frames a second. Above <see cref="UsualFrameRate"/> they do not wait for the display either.</summary>
    public static int TargetFrameRate { get; set; } = UsualFrameRate;

    internal static bool QuitRequested { get; private set; }

    /// <summary>Ends the program after this frame, with everything that belongs to closing its window.</summary>
    public static void Quit() => QuitRequested = true;

    /// <summary>Shows a web page or starts a mail. Other kinds of addresses could start programs and are refused.</summary>
    /// <param name="onFailed">Hears when nothing opens, maybe only after some seconds.</param>
    public static void OpenUrl(string url, Action? onFailed = null)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "https" or "http" or "mailto")
        {
            Show(url, onFailed);
            return;
        }
        Log.Warning($"\"{url}\" is not an address that can be opened");
        onFailed?.Invoke();
    }

    /// <summary>Shows one of the pages that come with the program: "/privacy/policy" is the content's "Pages/privacy/policy.html".</summary>
    public static void OpenPage(string page, Action? onFailed = null) =>
        OpenOwn(Path.Combine(ContentPath, "Pages"), page.TrimStart('/') + ".html", folderOnly: false, onFailed);

    /// <summary>Shows the folder that holds a file of the player's data, so that they can take the file elsewhere.</summary>
    public static void ShowFile(string path) => OpenOwn(PersistentDataPath, path, folderOnly: true, onFailed: null);

    /// <returns>False when the clipboard refuses the text.</returns>
    public static bool Copy(string text) => Platform.SetClipboard(text);

    /// <summary>Starts the process that shows the reminders, now and at the next login.</summary>
    internal static void ShowReminders()
    {
        if (Options.ReminderArguments is not { Count: > 0 } arguments)
            return;
        LoginEntry.Write(Options);
        Platform.StartAside(arguments);
    }

    internal static void ForgetReminders()
    {
        if (Options.ReminderArguments.Count > 0)
            LoginEntry.Delete(Options);
    }

    /// <summary>Whoever taps on until he sees a window opens one.</summary>
    private static void Show(string url, Action? onFailed)
    {
        var shown = (url, Input.TapsSince);
        if (shown == lastShown)
            return;
        lastShown = shown;
        Platform.OpenUrl(url, onFailed);
    }

    /// <summary>Opening a file may run it, so only what lies in the program's own folders is opened.</summary>
    private static void OpenOwn(string folder, string file, bool folderOnly, Action? onFailed)
    {
        var path = Path.GetFullPath(file, folder);
        if (path.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(path))
        {
            Show(new Uri(folderOnly ? Path.GetDirectoryName(path)! : path).AbsoluteUri, onFailed);
            return;
        }
        Log.Warning($"There is no file \"{file}\" in {folder}");
        onFailed?.Invoke();
    }

    internal static void Start(AppOptions appOptions, IPlatform appPlatform)
    {
        (options, platform) = (appOptions, appPlatform);
        Time.Start();
        ContentPath = appOptions.ContentPath is { } content ? FullPath(content) : FindContent();
        PersistentDataPath = FullPath(UserFolders.Create(appOptions.DataPath ?? UserFolders.Data(appOptions.Name)));
    }

    internal static void Reset()
    {
        options = null;
        platform = null;
        persistentObject = null;
        lastShown = default;
        ContentPath = null!;
        PersistentDataPath = null!;
        IsPaused = QuitRequested = false;
        TargetFrameRate = UsualFrameRate;
    }

    internal static string LanguageOf(CultureInfo culture)
    {
        if (culture.TwoLetterISOLanguageName == "zh")
        {
            var traditional = culture.Name.Contains("Hant") || culture.Name is "zh-TW" or "zh-HK" or "zh-MO";
            return traditional ? "ChineseTraditional" : "ChineseSimplified";
        }
        while (culture.Parent.Name != "")
            culture = culture.Parent;
        // "Swiss German" is German, "Norwegian Bokmål" Norwegian.
        var words = culture.Name == "" ? ["English"] : culture.EnglishName.Split(' ');
        return words[0] == "Norwegian" ? words[0] : words[^1];
    }

    private static AppOptions Options => options ?? throw NotRunning();

    private static IPlatform Platform => platform ?? throw NotRunning();

    /// <summary>Players write folders as their shell completes them: from where they are, with a slash at the end.</summary>
    private static string FullPath(string folder) => Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));

    private static InvalidOperationException NotRunning() => new("No host runs the program yet");

    /// <summary>
    /// The content beside the program or above it. In a checkout, which holds its solution beside the content, the program
    /// reads what one edits there and not the copy that was published with it.
    /// </summary>
    private static string FindContent()
    {
        var home = new DirectoryInfo(AppContext.BaseDirectory);
        var holders = new List<DirectoryInfo>();
        for (var folder = home; folder != null; folder = folder.Parent)
        {
            if (Directory.Exists(Path.Combine(folder.FullName, Content)))
                holders.Add(folder);
        }
        var holder = holders.Find(static folder => folder.EnumerateFiles("*.slnx").Any()) ?? holders.FirstOrDefault() ?? home;
        return Path.Combine(holder.FullName, Content);
    }
}
