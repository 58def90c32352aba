using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Plays effects in the world and keeps their objects for the next time.</summary>
public sealed class VFXService(GameContext gameContext)
{
    /// <summary>Duration of an effect that runs until it is stopped.</summary>
    internal const float Endless = -2;

    private readonly Dictionary<int, VFXData> vfxs = [];
    private readonly SceneObjectPool pool = SceneObjectPool.Instance;
    private int counter;

    /// <param name="path">Template of the effect, with a <see cref="VFXView"/> at its root.</param>
    /// <param name="onComplete">Called when the effect has ended by itself.</param>
    /// <param name="follow">The effect moves with this entity and ends with its view.</param>
    /// <returns>The effect's id, or -1 for something that is no effect.</returns>
    public int Play(string path, Vector2 position, Action? onComplete = null, GameEntity? follow = null, Vector2? scale = null) =>
        PlayInternal(pool.GetObject(path), position, onComplete, follow, scale);

    public int Play(Template template, Vector2 position, Action? onComplete = null, GameEntity? follow = null, Vector2? scale = null) =>
        PlayInternal(pool.GetObject(template), position, onComplete, follow, scale);

    /// <summary>Ends an effect at once. One that has ended already is none of our business: its object may serve another by now.</summary>
    public void Stop(int id)
    {
        if (!vfxs.Remove(id, out var vfx))
            return;
        pool.PoolObject(vfx.go);
        if (vfx.timeEntity is { IsEnabled: true, hasVFX: true })
            vfx.timeEntity.vFX.isForceStopped = true;
    }

    private int PlayInternal(SceneObject go, Vector2 position, Action? onComplete, GameEntity? follow, Vector2? scale)
    {
        if (go.Get<VFXView>() is not { } view)
        {
            ErrorReporting.RecordException("Invalid vfx asset", $"Cannot get VFXView from '{go.Name}'");
            pool.PoolObject(go);
            return -1;
        }
        var id = counter++;
        var entity = gameContext.CreateEntity();
        entity.AddVFX(id, follow, view.isLooped ? Endless : view.duration, 0, false, onComplete, go.Transform);
        go.Transform.Position = position;
        go.Transform.LocalScale = scale is { } size ? new Vector3(size.x, size.y) : Vector3.One;
        go.SetActive(true);
        vfxs[id] = new VFXData(go, entity);
        return id;
    }

    private readonly record struct VFXData(SceneObject go, GameEntity timeEntity);
}
