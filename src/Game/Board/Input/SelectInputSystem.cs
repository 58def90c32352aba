namespace Quorvel.Pinegrove;

/// <summary>Selects the object that the finger comes down on. The ground takes the selection away.</summary>
public sealed class SelectInputSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    private bool isSelectionChanged;

    protected override bool Filter => !inputContext.hasInputTapDisabled;

    protected override void OnDown(InputEntity input)
    {
        var touched = GetObject(input.finger.worldPosition, static entity => entity.isTappable);
        var selected = gameContext.selectedCampObjectEntity;
        if (touched == selected || touched is { isCampObject: false } or { hasMoveToPosition: true })
            return;
        selected?.RemoveSelectedCampObject();
        touched?.AddSelectedCampObject(false);
        isSelectionChanged = touched != null;
    }

    /// <summary>A lost finger has selected it all the same, and does not hold it any more.</summary>
    protected override void OnEnd()
    {
        if (isSelectionChanged)
            gameContext.selectedCampObjectEntity?.ReplaceSelectedCampObject(true);
        isSelectionChanged = false;
    }
}
