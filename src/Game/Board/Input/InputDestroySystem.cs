namespace Quorvel.Pinegrove;

/// <summary>Input lives for one frame.</summary>
public sealed class InputDestroySystem(Contexts contexts) : ReactiveSystem<InputEntity>(contexts.input, InputMatcher.InputDestroy), ICleanupSystem
{
    private readonly IGroup<InputEntity> input = contexts.input.GetGroup(
        InputMatcher.AnyOf(InputMatcher.FingerDown, InputMatcher.FingerUp, InputMatcher.FingerSet, InputMatcher.FingerPinch));

    public void Cleanup()
    {
        foreach (var entity in input.GetEntities())
            entity.Destroy();
    }

    protected override void Execute(List<InputEntity> entities)
    {
        foreach (var entity in entities)
            entity.Destroy();
    }
}
