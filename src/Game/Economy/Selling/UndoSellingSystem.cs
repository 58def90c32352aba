using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Gives a sold object back for its price. It returns to its cell, and whatever stands there by now makes room.</summary>
public sealed class UndoSellingSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.UndoSelling, GameMatcher.SoldObject))
{
    private readonly GameContext gameContext = contexts.game;
    private readonly WalletService wallet = GameServices.Wallet;

    private EntityGrid Grid => gameContext.Board!;

    protected override bool Filter(GameEntity entity) => entity is { isUndoSelling: true, hasSoldObject: true, isDestroyed: false };

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isUndoSelling = false;
            if (gameContext.isStageGrid)
                Undo(entity, entity.soldObject.currencyId, entity.soldObject.currencyAmount);
        }
    }

    private void Undo(GameEntity entity, string currency, double amount)
    {
        FloatingImageManager.Instance?.Recall(currency);
        if (!wallet.TryPay(currency, amount, "undo_selling", entity.id.value))
        {
            ErrorReporting.RecordException("Failed to undo selling", $"User doesn't have enough currency to undo selling. {entity.id.value}");
            entity.isDestroyed = true;
            return;
        }
        var cell = entity.soldObject.lastGridPosition;
        entity.RemoveSoldObject();
        if (cell == null && ConfigManager.GetConfigEntity(entity) is { hasGridObject: true } record)
        {
            entity.AddGridElement(gameContext.stageGridEntity!, EntityGrid.OBJECTS, Vector2Int.One, record.gridObject.size, null);
            if (!entity.MakeWay(Vector2Int.One))
                return;
        }
        if (cell is { } known)
            MakeRoom(entity, known);
        entity.AddCampObjectBasePrefab();
        Glide(entity, SellCampObjectSystem.SellPoint(gameContext));
    }

    /// <summary>Puts the object on the cell, and whatever stands there on the nearest free ones.</summary>
    private void MakeRoom(GameEntity entity, Vector2Int cell)
    {
        var displaced = new List<GameEntity>();
        foreach (var place in EntityGrid.GetGridPositions(cell, entity.gridElement.size))
        {
            if (!Grid.Get(EntityGrid.OBJECTS, place, out var occupant))
                continue;
            occupant.RemoveFromGrid();
            displaced.Add(occupant);
        }
        entity.PlaceToGrid(cell);
        foreach (var other in displaced.Where(other => other.MakeWay(cell)))
            other.GlideToCell();
    }

    /// <summary>To its cell, or where it stood when it needs none.</summary>
    private void Glide(GameEntity entity, Vector2 start)
    {
        var target = entity.hasGridElement ? Grid.Presenter.GetWorldPosition(entity.gridElement.position) : (Vector2)entity.position.value;
        entity.ReplacePosition(start);
        entity.ReplaceMoveToPosition(start, target, Constants.Game.MOVE_TO_GRID_TIME);
    }
}
