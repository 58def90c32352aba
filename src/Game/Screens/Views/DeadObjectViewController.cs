namespace Quorvel.Pinegrove;

/// <summary>Lets a dead object look asleep.</summary>
public sealed class DeadObjectViewController : Behaviour, IEntityListener, IDeadObjectListener, IDeadObjectRemovedListener
{
    public DeadColor deadColor = null!;

    /// <summary>The sign above a sleeping object.</summary>
    public SceneObject deadObject = null!;

    public void Init(SceneObject obj, GameEntity entity)
    {
        deadColor.Init(obj);
        SetDead(entity.isDeadObject);
    }

    public void OnDeadObject(GameEntity entity) => SetDead(true);

    public void OnDeadObjectRemoved(GameEntity entity) => SetDead(false);

    private void SetDead(bool isDead)
    {
        deadColor.SetColor(isDead);
        deadObject.SetActive(isDead);
    }
}

/// <summary>Takes half of the colour out of a picture, and gives it back. The rest tells a sleeping stump from a sleeping basket.</summary>
public sealed class DeadColor : Behaviour
{
    public static readonly (Look Look, Color Tint) Asleep = (Look.HueShift(0, 0.5f, 1.3f), Color.FromHex("d9dcf0"));

    private List<SpriteRenderer> tileSprites = [];

    public void Init(SceneObject obj) => tileSprites = obj.GetAllInChildren<SpriteRenderer>(includeInactive: true);

    public void SetColor(bool isDead)
    {
        foreach (var renderer in tileSprites)
            (renderer.Look, renderer.Color) = isDead ? Asleep : (Look.Normal, Color.White);
    }
}
