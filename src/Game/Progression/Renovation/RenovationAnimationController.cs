namespace Quorvel.Pinegrove.Renovation;

/// <summary>How the model of a building looks at one level, and how it gets there.</summary>
public sealed class LevelData
{
    public int level;

    /// <summary>Plays once when the building has just reached the level. May be empty.</summary>
    public string introAnimation = "";
    public string idleAnimation = "";
}

/// <summary>
/// Shows a building as far as it has been renovated. When it has just been merged, the view glides there, and no queued popup
/// covers the moment.
/// </summary>
public sealed class RenovationAnimationController : Behaviour, ICampObjectView
{
    private const float SecondsPerUnit = 0.2f;
    private const float ShortestGlide = 0.25f;
    private const float LongestGlide = 0.7f;
    private const float Afterglow = 0.3f;

    private GameEntity? gameEntity;
    private AnimationPlayer anim = null!;
    private string? lockKey;

    public LevelData[] levels = [];

    public void Show(GameEntity entity)
    {
        gameEntity = entity;
        anim = SceneObject.Need<AnimationPlayer>();
        var current = ConfigManager.GetConfigEntity(entity) is { hasObjectConfig: true } record ? record.objectConfig.level : 0;
        levels = [.. levels.OrderBy(static level => level.level)];
        foreach (var level in levels)
        {
            // Each level changes only its part of the model, so that those below have to be seen first.
            if (level.level == current && entity.isNewObject && level.introAnimation != "")
            {
                StartRoutine(Renovate(entity, level));
                return;
            }
            anim.Play(level.idleAnimation);
            if (level.level == current)
                return;
            anim.Sample();
        }
    }

    public void Destroy(GameEntity entity) => Unblock();

    private IEnumerator<Wait?> Renovate(GameEntity entity, LevelData level)
    {
        var camera = entity.Context.cameraEntity!;
        var place = entity.hasMoveToPosition ? entity.moveToPosition.targetWorldPosition : entity.position.value;
        Vector2 target = place + (entity.hasGridElement ? (Vector3)entity.gridElement.PivotOffset() : default);
        var glide = Math.Clamp(Vector2.Distance(camera.position.value, target) * SecondsPerUnit, ShortestGlide, LongestGlide);
        camera.GlideTo(target, camera.GetZoom(), glide);
        StartRoutine(Hold(glide + anim.LengthOf(level.introAnimation)));
        yield return Wait.Seconds(glide);
        anim.Play(level.introAnimation);
        anim.Queue(level.idleAnimation);
    }

    private IEnumerator<Wait?> Hold(float duration)
    {
        if (gameEntity is { IsEnabled: true })
            gameEntity.isRenovationAnimation = true;
        lockKey = UIManager.Instance!.PopupQueue.BlockQueue();
        yield return Wait.Seconds(duration + Afterglow);
        Unblock();
    }

    private void Unblock()
    {
        if (gameEntity is { IsEnabled: true })
            gameEntity.isRenovationAnimation = false;
        if (lockKey is not { } key)
            return;
        lockKey = null;
        UIManager.Instance?.PopupQueue.UnblockQueue(key);
    }
}
