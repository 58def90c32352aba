using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Takes pictures of board objects for the screens, one a frame, far away from the board. Equal pictures are shared;
/// whoever got one gives it back with <see cref="ReleaseTexture"/>.
/// </summary>
public sealed class ObjectPreviewer
{
    private static readonly Vector2 Studio = new(200, 200);
    private static readonly PerRun<ObjectPreviewer> instance = new(static () => new ObjectPreviewer());

    private readonly ObjectPreviewerSettings settings = new();
    private readonly List<GetPreviewOperation> operations = [];
    private readonly Dictionary<(string id, int width, int height), CachedTextureData> textureCache = [];
    private GetPreviewOperation? activeOp;

    private sealed class CachedTextureData(Texture texture)
    {
        public readonly Texture texture2D = texture;
        public int count = 1;
    }

    public static ObjectPreviewer Instance => instance.Value;

    public static ObjectPreviewerSettings Settings => Instance.settings;

    /// <summary>How many different pictures are in use.</summary>
    internal int CachedTextures => textureCache.Count;

    /// <summary>Each picture with the number of those that hold it.</summary>
    public static void PrintPreviewCache()
    {
        foreach (var ((id, width, height), cached) in Instance.textureCache)
            Terminal.Logger.Log($"{id}_{width}_{height} {cached.count}");
    }

    /// <summary>Asks for a picture of that size in pixels at most.</summary>
    /// <param name="overrideSettings">In place of the settings for all.</param>
    public GetPreviewOperation GetPreview(string id, int width, int height, ObjectPreviewerSettings? overrideSettings = null)
    {
        var op = new GetPreviewOperation(id, width, height, overrideSettings);
        if (width == 0 || height == 0)
        {
            op.Fail($"Width and height cannot be zero. id: {id}, width: {width}, height: {height}");
            op.isDone = true;
            return op;
        }
        operations.Add(op);
        ServeNext();
        return op;
    }

    /// <summary>False when the picture is being taken: it will come, and has to be given back.</summary>
    public bool CancelRequest(GetPreviewOperation op)
    {
        if (op == activeOp)
            return false;
        op.isCancelled = operations.Remove(op);
        return true;
    }

    public void ReleaseTexture(string id, int width, int height)
    {
        if (!textureCache.TryGetValue((id, width, height), out var cached) || --cached.count > 0)
            return;
        cached.texture2D.Dispose();
        textureCache.Remove((id, width, height));
    }

    private void ServeNext()
    {
        if (activeOp != null || operations.Count == 0)
            return;
        activeOp = operations[0];
        SceneAttachment.AttachCoroutine(Serve(activeOp));
    }

    private IEnumerator<Wait?> Serve(GetPreviewOperation op)
    {
        SceneObject? model = null;
        Guarded(op, () => model = Prepare(op));
        if (model != null)
        {
            yield return Wait.EndOfFrame;
            Guarded(op, () => Render(op, model));
            model.Destroy();
        }
        activeOp = null;
        operations.Remove(op);
        ServeNext();
    }

    /// <summary>One bad object must not keep the pictures of all others away.</summary>
    private static void Guarded(GetPreviewOperation op, Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            op.Fail(exception.ToString());
        }
    }

    /// <summary>Puts the object before the camera; nothing when the request is answered already.</summary>
    private SceneObject? Prepare(GetPreviewOperation op)
    {
        if (Contexts.sharedInstance.config is not { hasConfig: true, config.entities: not null })
        {
            op.Fail("Game is not initialized yet!");
            return null;
        }
        if (textureCache.TryGetValue((op.id, op.width, op.height), out var cached))
        {
            cached.count++;
            op.texture = cached.texture2D;
            op.isDone = true;
            return null;
        }
        if (ConfigManager.GetConfigEntity(op.id) is not { } record)
            op.Fail($"Cannot find object with id '{op.id}'!");
        else if (!record.hasPrefab)
            op.Fail($"'{op.id}' object doesn't have prefab!");
        else if (Templates.Load(record.prefab.name) is not { } template)
            op.Fail($"Resource '{record.prefab.name}' not found!");
        else
        {
            var model = template.Instantiate(active: false);
            model.Transform.Position = Studio;
            model.SetActive(true);
            return model;
        }
        return null;
    }

    private void Render(GetPreviewOperation op, SceneObject model)
    {
        var frame = model.Get<CustomObjectPreviewSize>();
        CustomObjectPreviewSize.Data area;
        if (frame is { crop: true })
        {
            area = new(Studio + frame.rect.min, Studio + frame.rect.max);
        }
        else if (SpriteBounds(model) is { } bounds)
        {
            area = bounds;
            if (frame != null)
            {
                op.customSize = frame.rect;
                op.worldSize = new(area.min - Studio, area.max - Studio);
            }
        }
        else
        {
            op.Fail($"'{op.id}' has no sprites to show");
            return;
        }
        var (width, height) = TextureSize(op, area.width / area.height);
        op.texture = OffscreenPicture.Draw(model, new Rect(area.xMin, area.yMin, area.width, area.height), width, height);
        textureCache.Add((op.id, op.width, op.height), new CachedTextureData(op.texture));
        op.isDone = true;
    }

    private static CustomObjectPreviewSize.Data? SpriteBounds(SceneObject model)
    {
        var (min, max) = (Vector2.One * float.PositiveInfinity, Vector2.One * float.NegativeInfinity);
        foreach (var renderer in model.GetAllInChildren<SpriteRenderer>())
        {
            if (renderer.Bounds is not { } bounds)
                continue;
            min = new Vector2(MathF.Min(min.x, bounds.X), MathF.Min(min.y, bounds.Y));
            max = new Vector2(MathF.Max(max.x, bounds.XMax), MathF.Max(max.y, bounds.YMax));
        }
        return max.x > min.x && max.y > min.y ? new(min, max) : null;
    }

    /// <summary>The largest picture of these proportions that fits the wish.</summary>
    private (int width, int height) TextureSize(GetPreviewOperation op, float aspect)
    {
        var (width, height) = (aspect * op.height, (float)op.height);
        if (width > op.width)
            (width, height) = (op.width, op.width / aspect);
        var quality = (op.overrideSettings ?? settings).quality;
        return quality switch
        {
            ObjectPreviewerSettings.Quality.Full => ((int)width, (int)height),
            ObjectPreviewerSettings.Quality.Half => ((int)width / 2, (int)height / 2),
            ObjectPreviewerSettings.Quality.Quarter => ((int)width / 4, (int)height / 4),
            ObjectPreviewerSettings.Quality.Double => ((int)width * 2, (int)height * 2),
            _ => throw new ArgumentOutOfRangeException(nameof(quality), quality, null),
        };
    }
}
