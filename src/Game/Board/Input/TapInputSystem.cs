namespace Quorvel.Pinegrove;

/// <summary>A short touch that hardly moves taps the object under it; a second one soon after taps it twice.</summary>
public sealed class TapInputSystem(Contexts contexts) : InputSystem<GameEntity>(contexts)
{
    private readonly List<GameEntity> tapEntityHistory = [];
    private Vector2 startPosition;
    private bool canBeClicked;
    private GameEntity? currentEntity;
    private double downTime;
    private float tapCountThresholdTime;

    protected override bool Filter => !inputContext.hasInputTapDisabled;

    protected override void OnDown(InputEntity input)
    {
        startPosition = input.finger.screenPosition;
        downTime = Time.Now;
        currentEntity = GetObject(input.finger.worldPosition, static entity => entity.isTappable);
        canBeClicked = currentEntity != null;
        if (!canBeClicked)
            ForgetTaps();
    }

    protected override void OnDrag(InputEntity input) => canBeClicked &= IsNear(input);

    protected override void OnUp(InputEntity input)
    {
        if (canBeClicked && IsNear(input) && currentEntity is { IsEnabled: true } && Time.Now - downTime <= Constants.Input.TAP_MAX_TIME)
            Tap(currentEntity);
    }

    protected override void OnEnd() => (currentEntity, canBeClicked) = (null, false);

    protected override void AfterExecute()
    {
        if (tapCountThresholdTime > 0 && (tapCountThresholdTime -= Time.DeltaTime) <= 0)
            ForgetTaps();
    }

    private void Tap(GameEntity entity)
    {
        tapCountThresholdTime = Constants.Input.DOUBLE_TAP_TIME;
        tapEntityHistory.Add(entity);
        entity.isTapped = true;
        if (tapEntityHistory is [.., var previous, _] && previous == entity)
            entity.isDoubleTapped = true;
    }

    private void ForgetTaps()
    {
        tapCountThresholdTime = 0;
        tapEntityHistory.Clear();
    }

    private bool IsNear(InputEntity input) => (input.finger.screenPosition - startPosition).LengthSquared() < DragThresholdSqr;
}
