namespace Quorvel.Pinegrove;

/// <summary>Sells what is dropped on the sell button.</summary>
public sealed class DragAndSellSystem(Contexts contexts) : DropButtonSystem(contexts)
{
    protected override GameEntity? Button => gameContext.sellButtonEntity;

    protected override bool IsHovered => Button is { hasPotentialSell: true };

    protected override Vector2 GetPoint(GameEntity button) => button.sellButton.position;

    protected override void OnEnter(GameEntity entity) => Button!.AddPotentialSell(entity);

    protected override void OnLeave() => Button!.RemovePotentialSell();

    protected override void OnDrop(GameEntity entity)
    {
        if (SellCampObjectSystem.GetPrice(entity) == null)
            return;
        entity.isSellObject = true;
        entity.isPutDown = false;
    }
}
