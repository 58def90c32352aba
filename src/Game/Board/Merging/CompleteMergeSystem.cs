namespace Quorvel.Pinegrove;

/// <summary>Brings forth what a merge has made, and tells everybody.</summary>
public sealed class CompleteMergeSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.CompleteMerge)
{
    private const string Effect = "Prefabs/VFX/MergeFX";

    /// <summary>How far results without a place on the grid scatter.</summary>
    private const float ScatterRadius = 0.8f;

    private readonly GameContext gameContext = contexts.game;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var merge = entity.processMerge;
            GameEntity? result = null;
            foreach (var id in merge.createdObjects)
            {
                var created = Create(id, merge.mergePosition);
                result ??= created;
            }
            foreach (var merged in merge.removedObjects.Append(entity))
                merged.HandOver(result);
            Report(merge, entity);
            var chain = entity.hasMergeResult ? entity.mergeResult.chain + 1 : 1;
            PlaySound(chain);
            result?.AddMergeResult(chain);
        }
    }

    /// <summary>The new object when it stands on the grid.</summary>
    private GameEntity? Create(string id, Vector2 place)
    {
        if (ConfigManager.GetConfigEntity(id) is not { } config)
            return null;
        if (!config.hasGridObject)
        {
            var target = place + RandomUtils.InsideUnitCircle() * ScatterRadius;
            GameServices.Entity.CreateCampObject(id, place, isDead: false, spawnInIncomingItems: false)!
                .AddMoveToPosition(place, target, Constants.Game.MOVE_TO_GRID_TIME);
            return null;
        }

        var presenter = gameContext.Board!.Presenter;
        var cell = presenter.GetGridPosition(place);
        if (CampGridHelper.GetPlaceableEmptyCell(cell, config.gridObject.size) is not { } free)
        {
            GameServices.Entity.CreateCampObject(id, place, isDead: false, spawnInIncomingItems: true);
            return null;
        }
        var entity = GameServices.Entity.CreateCampObject(id, free, isDead: false)!;
        var start = presenter.GetWorldPosition(cell);
        entity.ReplacePosition(start);
        entity.AddMoveToPosition(start, presenter.GetWorldPosition(free), Constants.Game.MOVE_TO_GRID_TIME);
        return entity;
    }

    private void Report(ProcessMergeComponent merge, GameEntity entity)
    {
        AnalyticsUtils.SendMergeEvent(entity);
        if (gameContext.hasCampSession)
            gameContext.campSession.data.mergeCount++;
        GameServices.VFX.Play(Effect, merge.mergePosition);
        TutorialEvents.OnMerged.Dispatch(new Dictionary<string, object?>
        {
            ["merged_id"] = merge.removedObjects[0].id.value,
            ["result_id"] = merge.createdObjects[0],
        });
    }

    /// <summary>Merging on and on sounds higher each time.</summary>
    private static void PlaySound(int chain)
    {
        var clip = Math.Min(chain, Constants.Audio.Group.ON_MERGE_LIST.Count - 1);
        AppServices.Audio.PlayEffectFromGroup(Constants.Audio.Group.ON_MERGE, clip);
    }
}
