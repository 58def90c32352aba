namespace Quorvel.Pinegrove;

/// <summary>Scene objects that come and go are used again in place of being built anew. Who borrows one sets its whole look.</summary>
public sealed class SceneObjectPool
{
    private static readonly PerRun<SceneObjectPool> instance = new(static () => new SceneObjectPool());

    private readonly Dictionary<SceneObject, Template> inUseObjectsByResource = [];
    private readonly Dictionary<Template, Queue<SceneObject>> pooledObjectsByResource = [];
    private readonly Dictionary<string, Template?> pathResourceMap = [];

    public static SceneObjectPool Instance => instance.Value;

    /// <summary>An object of the template at that path, inactive and without a parent. A path without a template is an error.</summary>
    public SceneObject GetObject(string templatePath) => GetObject(Find(templatePath));

    public SceneObject GetObject(Template template)
    {
        var parked = Parked(template);
        if (parked.Count == 0)
            CreateObject(template);
        var sceneObject = parked.Dequeue();
        inUseObjectsByResource[sceneObject] = template;
        return sceneObject;
    }

    /// <summary>Puts an object of the template into the middle of a place.</summary>
    public SceneObject GetObject(string templatePath, SceneObject place)
    {
        var sceneObject = GetObject(templatePath);
        sceneObject.SetParent(place);
        sceneObject.Transform.LocalScale = Vector3.One;
        sceneObject.Transform.LocalPosition = Vector3.Zero;
        sceneObject.SetActive(true);
        return sceneObject;
    }

    /// <summary>The same for a decoration that content may name. Where it names none, or one that is not there, there is none.</summary>
    /// <param name="record">Whose decoration it is, if it shows that.</param>
    public SceneObject? Borrow(string? templatePath, SceneObject place, ConfigEntity? record = null)
    {
        if (string.IsNullOrEmpty(templatePath) || TryFind(templatePath) == null)
            return null;
        var decoration = GetObject(templatePath, place);
        if (record != null)
            decoration.Get<RecordView>()?.Show(record);
        return decoration;
    }

    /// <summary>Gives an object back. What was not borrowed here is left alone, and what has been destroyed meanwhile is forgotten.</summary>
    public void PoolObject(SceneObject? sceneObject)
    {
        if (sceneObject == null || !inUseObjectsByResource.Remove(sceneObject, out var template) || !sceneObject.Exists())
            return;
        sceneObject.PutAside();
        sceneObject.SetParent(null);
        Parked(template).Enqueue(sceneObject);
    }

    /// <summary>Builds objects before they are needed, so that the moment that needs them all does not stop for it. Nothing uses it yet.</summary>
    public void SetInitial(string templatePath, int amount)
    {
        for (var i = 0; i < amount; i++)
            CreateObject(templatePath);
    }

    public SceneObject CreateObject(string templatePath) => CreateObject(Find(templatePath));

    /// <summary>One more object to borrow later.</summary>
    public SceneObject CreateObject(Template template)
    {
        var sceneObject = template.Instantiate(active: false);
        Parked(template).Enqueue(sceneObject);
        return sceneObject;
    }

    private Template Find(string templatePath) =>
        TryFind(templatePath) ?? throw new FileNotFoundException($"There is no template {templatePath}", templatePath);

    private Template? TryFind(string templatePath)
    {
        if (!pathResourceMap.TryGetValue(templatePath, out var template))
            pathResourceMap[templatePath] = template = Templates.Load(templatePath);
        if (template == null)
            Log.Error($"There is no template {templatePath}");
        return template;
    }

    private Queue<SceneObject> Parked(Template template)
    {
        if (!pooledObjectsByResource.TryGetValue(template, out var parked))
            pooledObjectsByResource[template] = parked = new Queue<SceneObject>();
        return parked;
    }
}
