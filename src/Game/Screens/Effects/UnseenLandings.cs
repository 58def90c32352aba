namespace Quorvel.Pinegrove;

/// <summary>
/// Whatever has landed while a window hid the board greets when that has gone: it springs up on its cell as if a merge had just made
/// it. So a gift is found at once, though it was given before its chest was opened.
/// </summary>
public sealed class UnseenLandings : Behaviour
{
    private const string Effect = "Prefabs/VFX/MergeFX";

    /// <summary>Between one thing and the next, in seconds.</summary>
    private const float Step = 0.15f;

    private readonly ICollector<GameEntity> landed = Contexts.sharedInstance.game.CreateCollector(GameMatcher.MoveToPosition.Removed());

    private bool wasHidden;

    protected override void OnFrame()
    {
        if (!UIManager.Instance!.IsBoardInSight)
        {
            wasHidden = true;
            return;
        }
        if (wasHidden && landed.Count > 0)
            StartRoutine(Greet(landed.GetEntities()));
        wasHidden = false;
        landed.Clear();
    }

    private static IEnumerator<Wait?> Greet(GameEntity[] things)
    {
        foreach (var thing in things)
        {
            if (thing is not { IsEnabled: true, hasGridElement: true, hasView: true, isDestroyed: false, hasDragging: false })
                continue;
            thing.view.controller.sceneObject.GetInChildren<HoldAnimation>()?.SpringUp();
            GameServices.VFX.Play(Effect, thing.position.value);
            yield return Wait.Seconds(Step);
        }
    }
}
