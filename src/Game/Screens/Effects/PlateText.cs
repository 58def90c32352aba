namespace Quorvel.Pinegrove;

/// <summary>
/// A floating text on a plate, which is as wide as its words. It stays where it appears. What speaks of the board or its cards is not seen
/// while a popup covers them.
/// </summary>
public sealed class PlateText : BaseFloatingText
{
    private const float PopTime = 0.2f;

    public SceneObject plate = null!;

    /// <summary>Of a plate in a tall window.</summary>
    public float size = 1;

    protected override void Fit()
    {
        scaleFactor = size * WideWindowScale.OfPanels;
        base.Fit();
        OnFrame();
    }

    protected override void OnFrame() =>
        plate.SetActive((!isOfBoard || UIManager.Instance!.IsBoardInSight) && !FloatingTextManager.Instance.IsAnswerOver(this));

    protected override void Animate(Action complete)
    {
        var group = SceneObject.Need<CanvasGroup>();
        Tween.CancelAll(SceneObject);
        Transform.LocalScale = Vector3.Zero;
        group.Alpha = 1;
        Tween.Scale(SceneObject, scaleFactor, PopTime).Ease(Easing.Functions.BackEaseOut);
        Tween.Alpha(group, 0, PopTime).Delay(data.duration - PopTime).OnComplete(complete);
    }
}
