using System.Collections.ObjectModel;
using System.Reflection;
using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>Where the console is seen and written to.</summary>
public interface ITerminalView
{
    bool IsActive { get; }

    /// <param name="terminal">Runs what is written.</param>
    void Initialize(Terminal terminal);

    void Show();

    void Hide();
}

/// <summary>
/// The developers' console: it knows all commands and properties that the code declares by attributes, and runs the lines
/// that somebody types. What a command throws passes on to the caller.
/// </summary>
public sealed class Terminal
{
    private const int MAX_COMMAND_HISTORY = 20;
    private const string HistoryKey = "terminal_command_history";

    private static readonly PerRun<Terminal> instance = new(static () => new Terminal());
    private static readonly PerRun<TerminalLogger> logger = new(static () => new TerminalLogger());

    private readonly OrderedDictionary<string, Command> commands = [];
    private readonly OrderedDictionary<string, Property> properties = [];
    private ITerminalView? view;
    private int maxCommandIdLength = -1;
    private List<string> commandHistory = [];

    private Terminal() { }

    private delegate IEnumerable<string> AutoComplete(string text);

    public static Terminal Instance => instance.Value;

    /// <summary>Exists without the console, too.</summary>
    public static TerminalLogger Logger => logger.Value;

    /// <summary>Collects all commands of the framework and of the given assemblies, and builds the console's view.</summary>
    public void Initialize(params IEnumerable<Assembly> assemblies)
    {
        var types = assemblies.Prepend(typeof(Terminal).Assembly).Distinct()
            .SelectMany(static assembly => assembly.GetTypes()).OrderBy(static type => type.FullName, StringComparer.Ordinal).ToArray();
        foreach (var type in types)
            Register(type);
        foreach (var type in types)
            RegisterAutoCompletes(type);
        commandHistory = LoadHistory();
        view = Templates.Load("Terminal")?.Instantiate(active: false).Get<ITerminalView>();
        view?.Initialize(this);
        Templates.Load("TerminalListener")?.Instantiate();
    }

    public void Toggle()
    {
        if (view is { IsActive: true })
            view.Hide();
        else
            view?.Show();
    }

    public void Execute(string commandStr)
    {
        var line = commandStr.Trim();
        Remember(line);
        if (line == "")
        {
            Logger.Log("]");
            return;
        }
        Logger.Log("] " + line);
        var words = line.Split(' ');
        var (id, arguments) = (words[0], words[1..]);
        if (commands.TryGetValue(id, out var command))
            Run(command, arguments);
        else if (!properties.TryGetValue(id, out var property))
            Logger.Log($"Cannot find command '{id}'");
        else if (arguments.Length == 0)
            Logger.Log($"{id}: {property.property.GetValue(null)}");
        else
            Set(property, arguments[0]);
    }

    /// <summary>The commands, then the properties, whose id contains the text.</summary>
    public List<string> GetSimilarCommands(string id) =>
        [.. commands.Keys.Concat(properties.Keys).Where(known => known.Contains(id))];

    /// <summary>What can be written for an argument, or for a property. Nothing when nobody knows.</summary>
    public List<string>? GetArgumentAutoComplete(string cmdId, int argumentIndex, string text)
    {
        var method = commands.TryGetValue(cmdId, out var command)
            ? command.arguments.ElementAtOrDefault(argumentIndex)?.autoCompleteMethod
            : null;
        method ??= properties.GetValueOrDefault(cmdId)?.autoCompleteMethod;
        return method?.Invoke(text).ToList();
    }

    /// <summary>The newest first.</summary>
    public ReadOnlyCollection<string> GetCommandHistory() => commandHistory.AsReadOnly();

    internal void ClearHistory()
    {
        commandHistory.Clear();
        SaveHistory();
    }

    /// <summary>What the command or property wants, and what it is for.</summary>
    internal string GetHelp(string cmd) =>
        commands.TryGetValue(cmd, out var command) ? $"{cmd}\n{command.Usage}\n{command.description}"
        : properties.TryGetValue(cmd, out var property) ? $"{cmd}\nUsage: {cmd} <{TerminalValues.NameOf(property.Type)}>\n{property.description}"
        : $"Cannot find command '{cmd}'";

    internal IEnumerable<string> List() =>
    [
        .. commands.Keys.Select(id => $"{id.PadRight(maxCommandIdLength)} : cmd"),
        .. properties.Select(entry => $"{entry.Key.PadRight(maxCommandIdLength)} : {entry.Value.property.GetValue(null)}"),
    ];

    private static void Run(Command command, string[] words)
    {
        var values = new object?[words.Length];
        var fits = words.Length == command.arguments.Count;
        for (var i = 0; fits && i < words.Length; i++)
            fits = TerminalValues.TryParse(words[i], command.arguments[i].type, out values[i]);
        if (fits)
            command.method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, values, null);
        else
            Logger.Log(command.Usage);
    }

    private static void Set(Property property, string text)
    {
        if (!TerminalValues.TryParse(text, property.Type, out var value))
            Logger.Log($"Wrong type: {property.name} <{TerminalValues.NameOf(property.Type)}>");
        else if (property.property.SetMethod is not { IsPublic: true } setter)
            throw new InvalidOperationException($"{property.name} can only be read");
        else
            setter.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [value], null);
    }

    private void Register(Type type)
    {
        const BindingFlags declared = BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly;
        foreach (var method in type.GetMethods(declared))
        {
            if (method.GetCustomAttribute<TerminalCommandAttribute>() is { } declaration)
            {
                var arguments = method.GetParameters().Select(static parameter => new CommandArgument(parameter.Name!, parameter.ParameterType)).ToList();
                Add(commands, declaration.Id, new Command(declaration.Id, declaration.Description, arguments, method), static known => known.method);
            }
        }
        foreach (var property in type.GetProperties(declared))
        {
            if (property.GetCustomAttribute<TerminalPropertyAttribute>() is { } declaration)
                Add(properties, declaration.Id, new Property(declaration.Id, declaration.Description, property), static known => known.property);
        }
    }

    private void Add<T>(OrderedDictionary<string, T> known, string id, T entry, Func<T, MemberInfo> place)
    {
        if (!known.TryAdd(id, entry))
            throw new InvalidOperationException($"\"{id}\" is declared twice: {Name(place(known[id]))} and {Name(place(entry))}");
        maxCommandIdLength = Math.Max(maxCommandIdLength, id.Length);

        static string Name(MemberInfo member) => $"{member.DeclaringType}.{member.Name}";
    }

    private void RegisterAutoCompletes(Type type)
    {
        foreach (var method in type.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
        {
            foreach (var declaration in method.GetCustomAttributes<TerminalCommandAutoCompleteAttribute>())
            {
                var provider = method.CreateDelegate<AutoComplete>();
                if (commands.TryGetValue(declaration.CmdId, out var command)
                    && command.arguments.Find(argument => argument.id == declaration.ParameterName) is { } argument)
                    argument.autoCompleteMethod = provider;
                if (properties.TryGetValue(declaration.CmdId, out var property))
                    property.autoCompleteMethod = provider;
            }
        }
    }

    private void Remember(string line)
    {
        if (line == "")
            return;
        commandHistory.RemoveAll(known => known == line);
        commandHistory.Insert(0, line);
        if (commandHistory.Count > MAX_COMMAND_HISTORY)
            commandHistory.RemoveRange(MAX_COMMAND_HISTORY, commandHistory.Count - MAX_COMMAND_HISTORY);
        SaveHistory();
    }

    private void SaveHistory()
    {
        Preferences.SetString(HistoryKey, QVJson.Serialize(commandHistory));
        Preferences.Save();
    }

    private static List<string> LoadHistory()
    {
        try
        {
            return [.. QVJson.Deserialize<List<string?>>(Preferences.GetString(HistoryKey))?.OfType<string>() ?? []];
        }
        catch (JsonException exception)
        {
            Log.Warning($"The console's history cannot be read and begins anew: {exception.Message}");
            return [];
        }
    }

    private sealed record Command(string name, string? description, List<CommandArgument> arguments, MethodInfo method)
    {
        public string Usage =>
            $"Usage: {name} {string.Concat(arguments.Select(static argument => $"<{argument.id}:{TerminalValues.NameOf(argument.type)}> "))}";
    }

    private sealed record CommandArgument(string id, Type type)
    {
        public AutoComplete? autoCompleteMethod;
    }

    private sealed record Property(string name, string? description, PropertyInfo property)
    {
        public AutoComplete? autoCompleteMethod;

        public Type Type => property.PropertyType;
    }
}
