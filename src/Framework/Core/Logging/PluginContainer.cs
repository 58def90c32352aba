namespace Quorvel.Framework;

/// <summary>Receives log records and decides what becomes of them.</summary>
public interface IPlugin
{
    void Write(LogFormatter record);
}

/// <summary>Hands every record to all plugins, at most one of each class.</summary>
public sealed class PluginContainer : IPlugin
{
    private readonly List<IPlugin> plugins = [];

    public void AddPlugin(IPlugin plugin)
    {
        if (HasPlugin(plugin.GetType()))
            throw new ArgumentException($"The plugin of {plugin.GetType().FullName} is already added.");
        plugins.Add(plugin);
    }

    public void RemovePlugin(IPlugin plugin) => plugins.Remove(plugin);

    public void ClearPlugins() => plugins.Clear();

    public bool HasPlugin() => plugins.Count > 0;

    public bool HasPlugin(Type type) => GetPlugin(type) != null;

    public bool HasPlugin<T>() where T : IPlugin => HasPlugin(typeof(T));

    public IPlugin? GetPlugin(Type type) => plugins.Find(plugin => plugin.GetType() == type);

    public void Write(LogFormatter record)
    {
        var count = plugins.Count;
        for (var i = 0; i < count; i++)
            plugins[i].Write(record);
    }
}
