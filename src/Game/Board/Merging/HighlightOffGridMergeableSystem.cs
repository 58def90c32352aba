namespace Quorvel.Pinegrove;

/// <summary>Marks the equal object close to one in the hand that needs no cell. With an empty hand no mark stays.</summary>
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
