namespace Quorvel.Pinegrove;

/// <summary>Clears the fog from a tapped tile. One with a price asks first, and is paid with the second tap.</summary>
public sealed class ClearFogSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.Unlockable, GameMatcher.Tapped))
{
    private readonly GameContext gameContext = contexts.game;
    private readonly WalletService wallet = GameServices.Wallet;
    private double askedAt;

    protected override void Execute(List<GameEntity> entities)
    {
        if (gameContext.FindBoard() == null || !gameContext.hasStage)
            return;
        foreach (var tile in entities)
        {
            if (tile.hasFogClearRequirement && !Pay(tile, tile.fogClearRequirement))
                continue;
            Clear(tile);
        }
    }

    private bool Pay(GameEntity tile, FogClearRequirementComponent price)
    {
        if (!wallet.CanPayOrShop(price.currencyId, price.amount))
            return false;
        if (!tile.isConfirmFogClear)
        {
            tile.isConfirmFogClear = true;
            askedAt = Time.Seen;
            TutorialEvents.OnTileTapped.Dispatch();
            return false;
        }
        if (Input.PressedAt < askedAt + ButtonRest.Price)
            return false;
        wallet.Pay(price.currencyId, price.amount, "clear_fog", tile.id.value);
        return true;
    }

    private static void Clear(GameEntity tile)
    {
        var (isDead, revealed) = (tile.lockedTile.deadIndex > 0, tile.lockedTile.deadObjectId);
        tile.RemoveLockedTile();
        tile.isUnlockable = false;
        tile.isConfirmFogClear = false;
        if (!string.IsNullOrEmpty(revealed))
            GameServices.Entity.CreateCampObject(revealed, tile.gridElement.position, isDead);
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.FOG_DISSIPATING);
        TutorialEvents.OnTilePurchased.Dispatch();
    }
}
