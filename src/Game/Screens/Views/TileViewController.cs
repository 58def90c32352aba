namespace Quorvel.Pinegrove;

/// <summary>The view of a cell: its ground, the mist while it is locked, and what it takes to clear it.</summary>
public class TileViewController : BaseViewController, ILockedTileListener, ILockedTileRemovedListener, IUnlockableListener,
    IAnyLockedLandRemovedListener, IConfirmFogClearListener, IConfirmFogClearRemovedListener
{
    private static readonly Frame PriceFrame = Frame.Pill with { Scale = 0.72f }, QuestionFrame = Frame.GreenButton with { Scale = 0.8f };
    private static readonly Vector2 PlateOfPrice = new(96, 46), PlateOfQuestion = new(160, 60);

    /// <summary>Takes the taps on a cell that can be cleared.</summary>
    public Collider collider = null!;

    /// <summary>Lock and texts.</summary>
    public SceneObject uiContainer = null!;
    public SceneObject lockImage = null!;

    /// <summary>Lies under the price, and is a green button while the question stands there.</summary>
    public Image plate = null!;
    public ButtonRest rest = null!;

    public Label tapToBuyText = null!;

    /// <summary>Stands on the lock.</summary>
    public Label unlockLevelText = null!;
    public GrassColor normalGrassContainer = null!;
    public GrassColor premiumGrassContainer = null!;
    public SceneObject unlockableTileParticle = null!;
    public SceneObject unlockedTileParticle = null!;
    public SceneObject unlockedPremiumTileParticle = null!;

    private SceneObject? tileAsset;
    private CampTile? campTile;

    public override void Show(GameEntity entity)
    {
        base.Show(entity);
        collider.Enabled = false;
        unlockableTileParticle.SetActive(false);
        unlockedTileParticle.SetActive(false);
        unlockedPremiumTileParticle.SetActive(false);
        normalGrassContainer.SceneObject.SetActive(false);
        premiumGrassContainer.SceneObject.SetActive(false);
        uiContainer.SetActive(false);

        tileAsset = SceneObjectPool.Instance.GetObject(ConfigManager.GetConfigEntity(entity)!.prefab.name, SceneObject);
        campTile = tileAsset.Get<CampTile>();
        if (campTile != null)
        {
            normalGrassContainer.colors = campTile.mistColors;
            normalGrassContainer.SceneObject.Need<Mist>().isDusk = campTile.isDusk;
        }
        UpdateTile(entity);
        UpdateUnlockLevel(entity);
    }

    public override void ResetView()
    {
        SceneObjectPool.Instance.PoolObject(tileAsset);
        tileAsset = null;
        campTile = null;
        base.ResetView();
    }

    public virtual void OnLockedTile(GameEntity entity, int fogIndex, int deadIndex, string? deadObjectId)
    {
        UpdateTile(entity);
        normalGrassContainer.SceneObject.SetActive(!entity.isPremiumLandTile);
        premiumGrassContainer.SceneObject.SetActive(entity.isPremiumLandTile);
        normalGrassContainer.UpdateColor(entity.gridElement.position);
        SpreadMist(entity);
        uiContainer.SetActive(true);
    }

    public virtual void OnLockedTileRemoved(GameEntity entity)
    {
        UpdateTile(entity);
        unlockableTileParticle.SetActive(false);
        plate.SceneObject.SetActive(false);
        lockImage.SetActive(false);
        uiContainer.SetActive(false);
        normalGrassContainer.SceneObject.SetActive(false);
        premiumGrassContainer.SceneObject.SetActive(false);
        collider.Enabled = false;
        var lifting = entity.isPremiumLandTile ? unlockedPremiumTileParticle : unlockedTileParticle;
        lifting.SetActive(true);
        lifting.Need<LiftingMist>().Lift(entity, GrassOf(entity).SceneObject.Need<Mist>());
    }

    public virtual void OnUnlockable(GameEntity entity)
    {
        UpdateUnlockLevel(entity);
        SpreadMist(entity);
    }

    public virtual void OnAnyLockedLandRemoved(GameEntity entity)
    {
        UpdateUnlockLevel(gameEntity!);
        SpreadMist(gameEntity!);
    }

    public virtual void OnConfirmFogClear(GameEntity entity)
    {
        UpdateUnlockLevel(entity);
        rest.For(ButtonRest.Price);
    }

    public virtual void OnConfirmFogClearRemoved(GameEntity entity)
    {
        UpdateUnlockLevel(entity);
        rest.For(0);
    }

    private void UpdateTile(GameEntity entity) => campTile?.UpdateTile(entity.tile.adjacents, entity.hasLockedTile);

    private GrassColor GrassOf(GameEntity entity) => entity.isPremiumLandTile ? premiumGrassContainer : normalGrassContainer;

    private void SpreadMist(GameEntity entity)
    {
        if (!entity.hasLockedTile)
            return;
        var grass = GrassOf(entity);
        grass.SceneObject.Need<Mist>().Spread(entity, grass.Color);
    }

    private void UpdateUnlockLevel(GameEntity entity)
    {
        if (entity.isUnlockable)
        {
            unlockableTileParticle.SetActive(true);
            collider.Enabled = true;
            if (entity is { hasFogClearRequirement: true, fogClearRequirement: var price })
                ShowPrice(
                    entity.isConfirmFogClear ? "Tap to buy" : Constants.UI.SpriteTags.FormatCurrency(price.currencyId, price.amount),
                    isQuestion: entity.isConfirmFogClear);
            else
                ShowLock("+");
        }
        else if (entity.hasLockedTile)
        {
            unlockableTileParticle.SetActive(false);
            collider.Enabled = false;
            var land = entity.lockedTile.fogIndex;
            ShowLock(MistMap.Of(entity).TellsNumber(land) ? $"{land}" : null);
        }
    }

    /// <summary>At the foot of the cell, so that the thing stays in sight. The question is wider than the cell, and lies over its neighbours.</summary>
    private void ShowPrice(string text, bool isQuestion)
    {
        (isQuestion ? QuestionFrame : PriceFrame).ApplyTo(plate);
        plate.Rect.SizeDelta = isQuestion ? PlateOfQuestion : PlateOfPrice;
        plate.Rect.AnchoredPosition = new Vector2(0, -38);
        plate.SceneObject.SetActive(true);
        tapToBuyText.Text = text;
        tapToBuyText.Rect.Stretch(left: isQuestion ? 15 : 8, bottom: isQuestion ? 9 : 5, right: isQuestion ? 15 : 8);
        uiContainer.Need<WorldCanvas>().Order = isQuestion ? 1 : 0;
        lockImage.SetActive(false);
    }

    /// <param name="text">None for a land whose turn is far away.</param>
    private void ShowLock(string? text)
    {
        unlockLevelText.Text = text ?? "";
        lockImage.SetActive(text != null);
        plate.SceneObject.SetActive(false);
    }
}
