namespace Quorvel.Pinegrove;

/// <summary>Answers taps on what cannot be selected: the card at the foot of the window tells what mist or a sleeping thing waits for.</summary>
public sealed class SilentTapSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    private Vector2 startPosition;
    private double downTime = double.NegativeInfinity;
    private Vector2Int? cell;

    protected override bool Filter => !inputContext.hasInputTapDisabled;

    protected override void OnDown(InputEntity input)
    {
        startPosition = input.finger.screenPosition;
        downTime = Time.Now;
        var earlier = cell;
        cell = FindCell(input.finger.worldPosition);
        if (cell != earlier)
            SelectedObjectPanel.Card?.Explain(null);
    }

    protected override void OnUp(InputEntity input)
    {
        var isTap = Time.Now - downTime <= Constants.Input.TAP_MAX_TIME
            && (input.finger.screenPosition - startPosition).LengthSquared() < DragThresholdSqr;
        downTime = double.NegativeInfinity;
        if (isTap && cell is { } tapped && gameContext.Board is { } board)
            SelectedObjectPanel.Card?.Explain(() => gameContext.Board == board ? CellNote.Find(board, tapped) : null);
    }

    /// <summary>Null over a thing that can be selected. The button that asks before mist is bought reaches over the edge of its cell.</summary>
    private Vector2Int? FindCell(Vector2 place) => GetObject(place, static entity => entity.isTappable) switch
    {
        { isCampObject: true } => null,
        { hasLockedTile: true, hasGridElement: true } tile => tile.gridElement.position,
        _ => gameContext.Board?.Presenter.GetGridPosition(place),
    };
}
