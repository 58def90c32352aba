namespace Hollowmarch.Engine;

/// <summary>The building plans of scene objects, each registered under its path.</summary>
public static class Templates
{
    private static readonly Dictionary<string, Template> Known = [];

    /// <param name="build">Gets the new, inactive object and gives it its behaviours and children.</param>
    /// <param name="inCanvas">True for parts of screens, which stand in rectangles.</param>
    public static void Register(string path, Action<SceneObject> build, bool inCanvas = false) =>
        Known[path] = new Template(path, build, inCanvas);

    /// <summary>The plan, or nothing and a line in the log.</summary>
    public static Template? Load(string path)
    {
        if (Known.TryGetValue(path, out var template))
            return template;
        Log.Warning($"No template \"{path}\"");
        return null;
    }

    public static bool Has(string path) => Known.ContainsKey(path);

    internal static void Reset() => Known.Clear();
}

public sealed class Template
{
    private readonly Action<SceneObject> build;
    private readonly bool inCanvas;

    internal Template(string path, Action<SceneObject> build, bool inCanvas)
    {
        Path = path;
        this.build = build;
        this.inCanvas = inCanvas;
    }

    public string Path { get; }

    /// <summary>Builds one. Its behaviours wake when all of it stands, or later for an inactive one.</summary>
    public SceneObject Instantiate(SceneObject? parent = null, bool active = true)
    {
        var name = Path[(Path.LastIndexOf('/') + 1)..];
        var instance = inCanvas ? SceneObject.InCanvas(name, parent, active: false) : new SceneObject(name, parent, active: false);
        try
        {
            build(instance);
        }
        catch
        {
            instance.Destroy();
            throw;
        }
        if (active)
            instance.SetActive(true);
        return instance;
    }
}
