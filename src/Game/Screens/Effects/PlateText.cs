namespace Quorvel.Pinegrove;

/// <summary>
/// A floating text on a plate, which is as wide as its words. It stays where it appears. What speaks of the board or its cards is not seen
/// while a popup covers them.
/// </summary>
public sealed class PlateText : BaseFloatingText
{
    private const float PopTime = 0.2f;

    private bool isOfBoard;

    public SceneObject plate = null!;

    /// <summary>Beside the words.</summary>
    public float ends;

    /// <summary>Of a plate in a tall window.</summary>
    public float size = 1;

    protected override Vector2 Extent => Rect.SizeDelta;

    /// <summary>The cards, which somebody may want to press.</summary>
    protected override float Top => isOfBoard ? Rail.Height : 0;

    protected override void Fit()
    {
        scaleFactor = size * WideWindowScale.OfPanels;
        Rect.SizeDelta = Rect.SizeDelta with { x = text.PreferredSize.x + 2 * ends };
        isOfBoard = data.worldPosition != null || UIManager.Instance!.IsBoardInSight;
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
