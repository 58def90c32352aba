namespace Quorvel.Pinegrove;

/// <summary>Now and then a merge brings a second copy of its result, in a bubble.</summary>
public sealed class CreateDuplicateObjectSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.CompleteMerge)
{
    private readonly GameContext gameContext = contexts.game;
    private readonly PlayerContext playerContext = contexts.player;

    protected override void Execute(List<GameEntity> entities)
    {
        if (playerContext.playerDataEntity!.playerLevel.value < GeneralVariablesConfig.Instance.dupeUnlockLevel)
            return;
        foreach (var entity in entities)
        {
            var result = ConfigManager.GetConfigEntity(entity)!.mergeConfig.next;
            if (ConfigManager.GetConfigEntity(result) is { hasDuplicateObjectConfig: true } record
                && RandomGenerator.Global.Value() < record.duplicateObjectConfig.probability)
                Offer(result!, record.duplicateObjectConfig, entity.position.value);
        }
    }

    private void Offer(string objectId, DuplicateObjectConfigComponent config, Vector2 start)
    {
        var currency = config.costProbabilities.GetAt(RandomUtils.WeightedRandom([.. config.costProbabilities.Values])).Key;
        var bubble = ConfigManager.GetConfigEntity(ConfigManager.GetConfigEntity(currency)!.currencyConfig.dupeContainerObjectId)!;
        var presenter = gameContext.Board!.Presenter;
        if (CampGridHelper.GetPlaceableEmptyCell(presenter.GetGridPosition(start), bubble.gridObject.size) == null)
            return;
        var entity = GameServices.Entity.CreateCampObject(bubble.id.value, start, isDead: false, spawnInIncomingItems: false)!;
        entity.AddDuplicateObject(objectId, bubble.duplicateObjectContainerConfig.expireTime, currency);
        entity.AddMoveToPosition(start, entity.position.value, Constants.Game.MOVE_TO_GRID_TIME);
        entity.ReplacePosition(start);
    }
}
