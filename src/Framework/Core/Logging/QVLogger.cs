namespace Quorvel.Framework;

/// <summary>The framework's logger: one writer for each class, one category for each name, rules that switch levels.</summary>
public static class QVLogger
{
    public const string DEFAULT_MOCK_LOG_COLOR = "#ff00ffff";
    public const string COLOR__RED = "#ff0000ff";
    public const string COLOR__GREEN = "#00ff00ff";
    public const string COLOR__BLUE = "#0000ffff";
    public const string COLOR__YELLOW = "#ffff00ff";
    public const string COLOR__PINK = "#ff1493ff";
    public const string COLOR__ORANGE = "#ff8c00ff";

    private static readonly PluginContainer pluginContainer = new();
    private static readonly Configuration configuration = new();
    private static readonly List<string> rulesStartedToBegining = [];
    private static readonly Dictionary<string, Category> categories = [];

    public static LogWriter GetLogWriter(Type type, bool useFullClassname = false) =>
        GetLogWriter(useFullClassname ? type.FullName! : type.Name);

    public static LogWriter GetLogWriter<T>(bool useFullClassname = false) => GetLogWriter(typeof(T), useFullClassname);

    public static LogWriter GetLogWriter(string category)
    {
        if (!pluginContainer.HasPlugin())
            pluginContainer.AddPlugin(new PlatformNativeLoggerPlugin());
        return new LogWriter(CreateCategoryInstance(category), pluginContainer, configuration);
    }

    /// <summary>Applies a rule (see <see cref="LoggerRuleProcessor"/>) to every category, later ones included.</summary>
    public static void SetFilterRule(string rule)
    {
        LoggerRuleProcessor.Check(rule);
        rulesStartedToBegining.Add(rule);
        foreach (var category in categories.Values.ToArray())
            category.SetFilterRule(rule);
    }

    public static PluginContainer GetPluginContainer() => pluginContainer;

    private static Category CreateCategoryInstance(string name)
    {
        if (string.IsNullOrEmpty(name))
            throw new ArgumentException("Category cannot be empty or null.");
        if (categories.TryGetValue(name, out var category))
            return category;
        categories[name] = category = new Category(name);
        foreach (var rule in rulesStartedToBegining)
            category.SetFilterRule(rule);
        return category;
    }
}

/// <summary>Writes log lines under one category; any thread may write.</summary>
public sealed class LogWriter
{
    private readonly Category category;
    private readonly IPlugin plugin;
    private readonly Configuration configuration;

    internal LogWriter(Category category, IPlugin plugin, Configuration configuration)
    {
        this.category = category;
        this.plugin = plugin;
        this.configuration = configuration;
    }

    public void Log(LogLevel level, string message, string? color = null) =>
        plugin.Write(new LogFormatter(configuration, DateTime.Now, level, category, message, color));

    public void Verbose(string message) => Log(LogLevel.Verbose, message);

    public void Debug(string message) => Log(LogLevel.Debug, message);

    public void Info(string message) => Log(LogLevel.Info, message);

    public void Warning(string message) => Log(LogLevel.Warning, message);

    public void Critical(string message) => Log(LogLevel.Critical, message);

    public void Fatal(string message) => Log(LogLevel.Fatal, message);
}
