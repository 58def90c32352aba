namespace Quorvel.Pinegrove;

/// <summary>What speaks of the board is not seen while something else covers that.</summary>
public sealed class BoardNews : Behaviour
{
    private CanvasGroup group = null!;

    public override void Build() => group = SceneObject.Add<CanvasGroup>();

    protected override void OnFrame() => group.Alpha = UIManager.Instance!.IsBoardInSight ? 1 : 0;
}
