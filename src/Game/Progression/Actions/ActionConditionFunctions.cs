using NCalc.Handlers;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>What the conditions of actions can ask about the game.</summary>
public static class ActionConditionFunctions
{
    private static readonly Matcher<GameEntity> EmptyTiles = GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Empty);

    /// <summary>Before any content is read.</summary>
    public static void Initialize()
    {
        var (expressions, contexts) = (GameServices.Expression, Contexts.sharedInstance);
        expressions.AddParameter("HasEmptySpace", (_, question) => question.Result = contexts.game.GetGroup(EmptyTiles).Count > 0);
        expressions.AddParameter("HasEmptySpaceAround", HasEmptySpaceAround);
        expressions.AddFunction("HasCurrency", (_, question) => HasCurrency(contexts.player, question));
    }

    private static void HasCurrency(PlayerContext player, FunctionEventArgs question)
    {
        var id = (string)question.Parameters.Evaluate(0)!;
        var amount = (int)question.Parameters.Evaluate(1)!;
        question.Result = player.currency.dict.TryGetValue(id, out var held) && held >= amount;
    }

    private static void HasEmptySpaceAround(GameEntity? entity, ParameterEventArgs question)
    {
        if (entity == null)
        {
            ErrorReporting.RecordException("Caller of HasEmptySpaceAround condition cannot be null!", "");
            return;
        }
        var grid = entity.gridElement.entityGrid;
        var footprint = EntityGrid.GetGridPositions(entity.gridElement.position, entity.gridElement.size);
        question.Result = footprint
            .SelectMany(cell => GridHelper.GetAdjacentCells(grid.grid[EntityGrid.TILES], cell, diagonal: true))
            .Except(footprint)
            .Any(cell => grid.Get(EntityGrid.TILES, cell, out var tile) && tile.isEmpty);
    }
}
