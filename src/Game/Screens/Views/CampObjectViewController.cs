namespace Quorvel.Pinegrove;

/// <summary>The view of a board object. The frame is the same for all; the picture is borrowed for as long as the object is shown.</summary>
public class CampObjectViewController : BaseViewController, ICampDropListener, IDraggingListener, IDraggingRemovedListener
{
    /// <summary>Objects off the grid are found by this layer when one of their kind is dropped on them.</summary>
    private const string NonGridLayer = "NonGridElement";

    private const float SpawnTime = 0.1f;
    private const float FallHeight = 2.5f;

    /// <summary>Height of the portal's ring above the object's middle.</summary>
    internal const float PortalHeight = 1.775f;

    private const float PortalDistortion = 0.04f;

    /// <summary>From the lower edge of a cell to the line that things stand on.</summary>
    private const float GroundLine = 0.16f;

    /// <summary>Steps in which nearer objects cover farther ones.</summary>
    private const float RowStep = 0.25f;

    /// <summary>What has just been put down covers the thing that makes way for it, which may come from one row nearer.</summary>
    private const int StepsWhileLanding = 8;

    /// <summary>What is on its way passes behind all others, so that a quick tap on a maker does not mean what has just hopped out of it.</summary>
    private const int StepsOnTheWay = -40;

    /// <summary>The middle of the cells that the object covers.</summary>
    public SceneObject middle = null!;

    /// <summary>Holds the picture and moves, shrinks and leans with it. It hangs in the middle, or under the portal.</summary>
    public SceneObject objectContainer = null!;

    /// <summary>Stands on the ground line inside the container, so that what swells or is squashed keeps its feet on the ground.</summary>
    public SceneObject feet = null!;

    /// <summary>Where the borrowed picture hangs, above the feet.</summary>
    public SceneObject pictureParent = null!;

    public SceneObject portalContainer = null!;

    /// <summary>The container hangs here while it falls out of the portal.</summary>
    public Transform portalMaskParent = null!;
    public Transform portalAsset = null!;
    public Distortion distortionSprite = null!;

    /// <summary>Seconds that the portal opens before the object shows.</summary>
    public float dropStartTime = 0.2f;
    public float dropDuration = 0.3f;
    public float closeDuration = 0.2f;

    /// <summary>Lifts the whole view above the board while it is dragged.</summary>
    public SortingGroup draggingSortingGroup = null!;

    /// <summary>Nearer objects cover those behind them.</summary>
    public SortingGroup rowSortingGroup = null!;

    private readonly List<SpriteRenderer> falling = [];
    private SceneObject? obj;
    private bool isLanding;
    private List<ICampObjectView> views = [];

    public override void Show(GameEntity entity)
    {
        base.Show(entity);
        SceneObject.Layer = entity.hasGridElement ? "Default" : NonGridLayer;
        ShowPicture(entity);
        SceneObject.Need<DeadObjectViewController>().Init(obj!, entity);
        if (entity is { isNewObject: true, hasMoveToPosition: false, isDeadObject: false } || entity.hasMergeResult)
            StartRoutine(Spawn());
    }

    public override void ResetView()
    {
        foreach (var view in views)
            view.Destroy(gameEntity!);
        views = [];
        EndDrop();
        draggingSortingGroup.Enabled = false;
        SceneObjectPool.Instance.PoolObject(obj);
        obj = null;
        base.ResetView();
    }

    public override void OnPosition(GameEntity entity, Vector3 value)
    {
        base.OnPosition(entity, entity.hasGridElement ? value : new Vector3(value.x, value.y, -1));
        SortIn(entity, value.y);
    }

    /// <summary>Around the middle of all its cells, not of the first one.</summary>
    public override void OnScale(GameEntity entity, Vector3 value) => middle.Transform.LocalScale = value;

    public virtual void OnCampDrop(GameEntity entity) => StartRoutine(Drop());

    public virtual void OnDragging(GameEntity entity, Vector2 screenPosition) => draggingSortingGroup.Enabled = true;

    public virtual void OnDraggingRemoved(GameEntity entity)
    {
        draggingSortingGroup.Enabled = false;
        isLanding = true;
        SortIn(entity, entity.position.value.y);
    }

    private void SortIn(GameEntity entity, float height)
    {
        isLanding &= entity.hasMoveToPosition;
        // The result of a merge mostly stays where it appears.
        var isOnTheWay = entity is { hasMoveToPosition: true, moveToPosition: var move } && move.startWorldPosition != move.targetWorldPosition;
        var ahead = isLanding ? StepsWhileLanding : isOnTheWay ? StepsOnTheWay : 0;
        rowSortingGroup.Order = ahead - (int)MathF.Round(height / RowStep);
    }

    private void ShowPicture(GameEntity entity)
    {
        var ground = Footprint.Of(entity);
        var stand = ground.Height / 2 - GroundLine;
        middle.Transform.LocalPosition = ground.Center;
        feet.Transform.LocalPosition = new Vector2(0, -stand);
        pictureParent.Transform.LocalPosition = new Vector2(0, stand);
        objectContainer.SetActive(true);
        portalContainer.SetActive(false);

        obj = SceneObjectPool.Instance.GetObject(ConfigManager.GetConfigEntity(entity)!.prefab.name, pictureParent);

        var collider = SceneObject.Need<Collider>();
        collider.Offset = ground.Center;
        collider.Size = ground.Size;
        collider.Enabled = obj.GetInChildren<Collider>() == null;
        views = obj.GetAllInChildren<ICampObjectView>(includeInactive: true);
        foreach (var view in views)
            view.Show(entity);
    }

    private IEnumerator<Wait?> Spawn()
    {
        objectContainer.Transform.LocalScale = Vector3.Zero;
        for (var timer = 0f; timer < SpawnTime;)
        {
            yield return null;
            timer += Time.DeltaTime;
            objectContainer.Transform.LocalScale = Vector3.One * MathF.Min(1, timer / SpawnTime);
        }
    }

    private IEnumerator<Wait?> Drop()
    {
        BeginDrop();
        for (var elapsed = 0f; elapsed < dropStartTime;)
        {
            elapsed += Time.DeltaTime;
            OpenPortal(elapsed / dropStartTime);
            yield return null;
        }
        objectContainer.SetActive(true);
        var start = objectContainer.Transform.LocalPosition;
        for (var elapsed = 0f; elapsed < dropDuration; elapsed += Time.DeltaTime)
        {
            objectContainer.Transform.LocalPosition =
                Easing.Vector3Tween(start, Vector3.Zero, elapsed, dropDuration, Easing.Functions.QuarticEaseIn);
            yield return null;
        }
        Land();
        for (var elapsed = 0f; elapsed < closeDuration;)
        {
            elapsed += Time.DeltaTime;
            OpenPortal(1 - elapsed / closeDuration);
            yield return null;
        }
        HidePortal();
    }

    private void BeginDrop()
    {
        Hang(portalMaskParent.SceneObject, new Vector3(0, FallHeight));
        falling.AddRange(obj!.GetAllInChildren<SpriteRenderer>());
        foreach (var renderer in falling)
            renderer.MaskInteraction = MaskInteraction.VisibleOutsideMask;
        objectContainer.SetActive(false);
        portalContainer.SetActive(true);
        portalAsset.SceneObject.SetActive(true);
    }

    private void Land()
    {
        Hang(middle, Vector3.Zero);
        foreach (var renderer in falling)
            renderer.MaskInteraction = MaskInteraction.None;
        falling.Clear();
    }

    /// <summary>A fall may be cut off when the object goes.</summary>
    private void EndDrop()
    {
        Land();
        HidePortal();
    }

    private void OpenPortal(float part)
    {
        distortionSprite.Strength = PortalDistortion * part;
        portalAsset.LocalScale = Vector3.One * Easing.Sinusoidal.Out(Math.Clamp(part, 0, 1));
    }

    private void HidePortal()
    {
        portalContainer.SetActive(false);
        portalAsset.SceneObject.SetActive(false);
    }

    private void Hang(SceneObject parent, Vector3 place)
    {
        objectContainer.SetParent(parent);
        objectContainer.Transform.LocalPosition = place;
        objectContainer.Transform.LocalScale = Vector3.One;
    }
}
