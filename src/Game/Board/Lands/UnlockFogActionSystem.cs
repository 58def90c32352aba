using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Opens a land: a given one, or the next that is not for sale. Two in one frame are two lands.</summary>
public sealed class UnlockFogActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    private readonly GameContext gameContext = contexts.game;
    private readonly PlayerContext playerContext = contexts.player;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.UnlockFog;

    public static void UnlockNextFog()
    {
        var action = Contexts.sharedInstance.action.CreateEntity();
        action.AddUnlockFog(0, true);
        action.AddActionInfo(new() { source = "console" });
    }

    protected override bool OnExecute(ActionEntity entity)
    {
        var stageId = gameContext.stage.id;
        var index = entity.unlockFog.fogIndex;
        if (entity.unlockFog.next)
        {
            index = playerContext.GetLastUnlockedFogIndex(stageId) + 1;
            while (IsPremium(stageId, index) || gameContext.GetEntityWithLockedLand(index) is { isUnlockable: true })
                index++;
        }
        else if (playerContext.playerDataEntity!.GetUnlockedLands(stageId).unlockedIndices.Contains(index))
        {
            ErrorReporting.RecordException($"Fog already unlocked {index}", "");
            return true;
        }
        if (gameContext.GetEntityWithLockedLand(index) is { } land)
            land.isUnlockable = true;
        return true;
    }

    private bool IsPremium(string stageId, int index) =>
        gameContext.GetEntityWithLockedLand(index) is { hasPremiumLand: true }
        || playerContext.playerDataEntity!.GetUnlockedLands(stageId).unlockedPremiumIndices.Contains(index);
}
