namespace Quorvel.Pinegrove;

/// <summary>Gives an element another place where the screen around it is wide.</summary>
public sealed class PlaceByWidth : Behaviour
{
    /// <summary>From here on there is room beside what a narrow screen shows in its middle.</summary>
    public const float WideFrom = 2300;

    public Vector2 Narrow { get; set; }

    public Vector2 Wide { get; set; }

    protected override void OnEnabled()
    {
        Rect.Parent!.SceneObject.Rect.Resized += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Rect.Parent!.SceneObject.Rect.Resized -= Refresh;

    private void Refresh() => Rect.AnchoredPosition = Rect.Parent!.SceneObject.Rect.Size.x >= WideFrom ? Wide : Narrow;
}
