using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>The view of a cell: its ground, the mist while it is locked, and what it takes to clear it.</summary>
public class TileViewController : BaseViewController, ILockedTileListener, ILockedTileRemovedListener, IUnlockableListener,
    IAnyLockedLandRemovedListener, IConfirmFogClearListener, IConfirmFogClearRemovedListener
{
    public const string OpenerPath = "Prefabs/Tiles/Opener";

    private static readonly Vector2 PlateOfQuestion = new(166, 98);

    /// <summary>What the plate grows by for how long the thing takes to open.</summary>
    private static readonly Vector2 RoomForTime = new(14, 40);

    private static readonly Vector2 SignPlace = new(0, -8), SignBelowFace = new(0, -30);
    private static readonly Frame PriceFrame = Frame.Pill with { Scale = 0.72f }, QuestionFrame = Frame.GreenButton with { Scale = 0.8f };
    private static readonly Vector2 PlateOfPrice = new(96, 46);
    private static readonly Vector2 OpenerPlace = new(0, 24);

    /// <summary>Takes the taps on a cell that can be cleared.</summary>
    public Collider collider = null!;

    /// <summary>Lock and texts.</summary>
    public SceneObject uiContainer = null!;
    public SceneObject lockImage = null!;

    /// <summary>Lies under the price, and is a green button while the question stands there.</summary>
    public Image plate = null!;

    /// <summary>Takes the taps on the question, which reaches beyond its cell.</summary>
    public Collider questionCollider = null!;
    public Label tapToBuyText = null!;

    /// <summary>Stands below the question, with the time that has to pass before the thing is of use.</summary>
    public Label askedPriceText = null!;

    /// <summary>Stands on the lock.</summary>
    public Label unlockLevelText = null!;
    public GrassColor normalGrassContainer = null!;
    public GrassColor premiumGrassContainer = null!;
    public SceneObject unlockableTileParticle = null!;
    public SceneObject unlockedTileParticle = null!;
    public SceneObject unlockedPremiumTileParticle = null!;

    private SceneObject? opener;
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
        PutSign(false, null);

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
        PutSign(false, null);
        base.ResetView();
    }

    /// <summary>Whether a villager looks out of the mist here.</summary>
    public bool HasVillager => opener != null;

    /// <summary>Of all cells of a land only one shows the sign with the lock and the number.</summary>
    /// <param name="isHere">Whether it is this one.</param>
    /// <param name="actorId">The villager who opens the land and looks out above the sign.</param>
    public void PutSign(bool isHere, string? actorId)
    {
        lockImage.Transform.LocalScale = Vector3.One * (isHere ? 1 : 0);
        lockImage.Rect.AnchoredPosition = actorId == null ? SignPlace : SignBelowFace;
        SceneObjectPool.Instance.PoolObject(opener);
        opener = null;
        if (!isHere || actorId == null)
            return;
        opener = SceneObjectPool.Instance.GetObject(OpenerPath, uiContainer);
        opener.SetAsFirstSibling();
        opener.Rect.AnchoredPosition = OpenerPlace;
        opener.Need<VillagerSign>().Show(actorId);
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

    public virtual void OnConfirmFogClear(GameEntity entity) => UpdateUnlockLevel(entity);

    public virtual void OnConfirmFogClearRemoved(GameEntity entity) => UpdateUnlockLevel(entity);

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
                ShowPrice(entity, Constants.UI.SpriteTags.FormatCurrency(price.currencyId, price.amount));
            else
                ShowLock("+");
            PutSign(!entity.hasFogClearRequirement, null);
        }
        else if (entity.hasLockedTile)
        {
            unlockableTileParticle.SetActive(false);
            collider.Enabled = false;
            ShowLock(LandNumber(entity.lockedTile.fogIndex));
        }
    }

    private void ShowPrice(GameEntity entity, string price)
    {
        var isQuestion = entity.isConfirmFogClear;
        var time = CellNote.FindThing(entity) is { hasTimedChestConfig: true } chest ? UIUtils.FormatTimeRounded(chest.timedChestConfig.unlockTime) : null;
        var size = !isQuestion ? PlateOfPrice : PlateOfQuestion + (time == null ? default : RoomForTime);
        (isQuestion ? QuestionFrame : PriceFrame).ApplyTo(plate);
        plate.Rect.SizeDelta = questionCollider.Size = size;
        plate.SceneObject.SetActive(true);
        questionCollider.Enabled = isQuestion;
        tapToBuyText.Text = isQuestion ? "Tap to buy" : price;
        tapToBuyText.Rect.Stretch(left: isQuestion ? 14 : 6, bottom: isQuestion ? size.y - 50 : 5, right: isQuestion ? 14 : 6, top: isQuestion ? 6 : 0);
        plate.Rect.AnchoredPosition = new Vector2(0, isQuestion ? FindPlaceOfQuestion(entity, size) : -38);
        askedPriceText.Text = time == null ? price : $"{price}\n{Constants.UI.SpriteTags.GetRichText("ui@icon-clock")}{time}";
        askedPriceText.SceneObject.SetActive(isQuestion);
        // The question is wider than its cell.
        uiContainer.Need<WorldCanvas>().Order = isQuestion ? 1 : 0;
        lockImage.SetActive(false);
    }

    /// <summary>Below the thing, which stays in sight with the prices beside it; where the shelf would cover the question, above.</summary>
    private static float FindPlaceOfQuestion(GameEntity tile, Vector2 size)
    {
        var y = -15 - size.y / 2;
        var area = Hollowmarch.Engine.Rect.FromCenter((Vector2)tile.position.value + new Vector2(0, y) / Sprite.PixelsPerUnit, size / Sprite.PixelsPerUnit);
        return Contexts.sharedInstance.game.cameraEntity is { } camera && camera.FindWay(area, camera.position.value).y < 0 ? -y : y;
    }

    /// <param name="text">None for a land whose turn is far away.</param>
    private void ShowLock(string? text)
    {
        unlockLevelText.Text = text ?? "";
        lockImage.SetActive(text != null);
        plate.SceneObject.SetActive(false);
    }

    /// <summary>Only the next few lands tell their number.</summary>
    private static string? LandNumber(int index)
    {
        var contexts = Contexts.sharedInstance;
        if (index < 0 || !contexts.game.hasStage)
            return null;
        var last = contexts.player.GetLastUnlockedFogIndex(contexts.game.stage.id);
        return index - last <= Constants.Game.SHOW_LOCKED_LEVEL_TEXT ? index.ToString(CultureInfo.InvariantCulture) : null;
    }
}
