namespace Quorvel.Pinegrove;

/// <summary>Lets a chest look different from its first opening on.</summary>
public sealed class ChestTapObjectView : Behaviour, ICampObjectView, ITapCounterListener
{
    public Action? beforeTapped;
    public Action? afterTapped;
    public Action? onTapped;

    public void Show(GameEntity entity)
    {
        entity.AddListeners(this);
        Tell(entity.hasTapCounter ? entity.tapCounter.counter : 0);
    }

    public void OnTapCounter(GameEntity entity, int counter, int currentTapCharge)
    {
        Tell(counter);
        onTapped?.Invoke();
    }

    private void Tell(int counter) => (counter > 0 ? afterTapped : beforeTapped)?.Invoke();
}
