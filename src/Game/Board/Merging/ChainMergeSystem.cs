namespace Quorvel.Pinegrove;

/// <summary>Puts an object down once more, where it is, to see whether it merges on. Nothing in the game asks for it yet.</summary>
public sealed class ChainMergeSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> commands = contexts.game.GetGroup(GameMatcher.CheckChainMergeCmd);

    public void Execute()
    {
        foreach (var entity in commands.GetEntities())
        {
            entity.isCheckChainMergeCmd = false;
            entity.isPutDown = true;
        }
    }
}
