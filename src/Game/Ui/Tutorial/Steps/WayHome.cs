namespace Quorvel.Pinegrove;

/// <summary>Shows the way home to whoever has pulled the ground until only forest is left. Hardly anybody does, so the hint is made only then.</summary>
public sealed class WayHome : Behaviour
{
    private static readonly HintTarget AnyForest = HintTargets.Forest();

    /// <summary>The steps of the tutorial come first.</summary>
    private static readonly HintTarget Forest = static () => AnyForest() is { } place && UIManager.Instance!.tutorialCanvas.GetInChildren<StepHint>() is not { IsThere: true } ? place : null;

    protected override void OnFrame()
    {
        if (UIManager.Instance is not { SplashScreen.IsGone: true, IsBoardInSight: true } || Forest() == null)
            return;
        var hint = Kit.Box(SceneObject, "Hint");
        hint.Rect.Stretch();
        hint.SetActive(false); // nothing moves before all is there
        new HintBuilder(hint, "Lost? Drag the ground this way,\nand the camp comes back.", Forest, isRemark: false).Pull().Near().Always();
        hint.SetActive(true);
        Enabled = false;
    }
}
