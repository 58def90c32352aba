namespace Quorvel.Pinegrove;

/// <summary>The same for objects off the grid; and it takes all marks away once the hand is empty.</summary>
public sealed class HighlightOffGridMergeableSystem(Contexts contexts) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> marked = contexts.game.GetGroup(GameMatcher.PossibleMerge);

    public void Execute()
    {
        var held = gameContext.pickUpEntity;
        if (held is { hasGridElement: true })
            return;
        var partner = held?.FindMergePartner();
        foreach (var entity in marked.GetEntities())
        {
            if (entity != partner)
                entity.RemovePossibleMerge();
        }
        if (partner is { hasPossibleMerge: false })
            partner.AddPossibleMerge(held!);
    }
}
