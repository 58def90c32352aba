namespace Quorvel.Pinegrove;

/// <summary>Picks up the object that the finger pulls at, keeps it in the hand, and puts it down where the finger lets go.</summary>
public sealed class DragInputSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    private Vector2 startPosition;
    private bool isDragging;
    private GameEntity? currentEntity;

    protected override bool Filter => !inputContext.hasInputDraggableDisabled;

    protected override void OnDown(InputEntity input)
    {
        ReturnForgottenObject();
        startPosition = input.finger.screenPosition;
        currentEntity = GetObject(input.finger.worldPosition, static entity => entity.isDraggable);
    }

    protected override void OnDrag(InputEntity input)
    {
        if (!gameContext.isPickUp && currentEntity?.CanBeTaken() == true)
        {
            if (isDragging || (input.finger.screenPosition - startPosition).LengthSquared() < DragThresholdSqr)
                return;
            isDragging = true;
            currentEntity.PickUp();
        }
        else
        {
            // Whatever is in the hand follows, also when this finger did not pick it up.
            currentEntity = gameContext.pickUpEntity;
            isDragging = currentEntity != null;
        }
        // It stays in sight, and the view behind it calm, when the mouse leaves the window.
        currentEntity?.ReplaceDragging(Screen.Inside(input.finger.screenPosition));
    }

    protected override void OnUp(InputEntity input)
    {
        if (isDragging && currentEntity is { hasDragging: true })
        {
            currentEntity.FollowFinger();
            PutDown(currentEntity);
        }
    }

    protected override void OnEnd() => (currentEntity, isDragging) = (null, false);

    /// <summary>A finger that was lost, or let go while input was locked, leaves an object in the hand although none holds it.</summary>
    protected override void AfterExecute()
    {
        if (!IsTouched && Filter && !inputContext.isInputDisabled)
            ReturnForgottenObject();
    }

    private void PutDown(GameEntity entity)
    {
        if (entity.hasSelectedCampObject)
            entity.RemoveSelectedCampObject();
        entity.RemoveDragging();
        if (entity.isPickUp)
        {
            entity.isPickUp = false;
            entity.isPutDown = true;
            if (gameContext.hasCampSession)
                gameContext.campSession.data.movesCount++;
        }
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.OBJECT_PLACED);
    }

    private void ReturnForgottenObject()
    {
        if (gameContext.pickUpEntity is not { } entity)
            return;
        if (entity.hasDragging)
            entity.RemoveDragging();
        entity.isPickUp = false;
        if (!entity.hasGridElement)
            return;
        entity.RemoveFromGrid();
        entity.ReplacePlace(entity.gridElement.position, false);
    }
}
