namespace Quorvel.Pinegrove;

/// <summary>What the layout puts elsewhere at once, as from one line to the next, glides there so that the eye can follow it.</summary>
internal sealed class SmoothPlace : Behaviour
{
    /// <summary>The share of the way that is left after a second, as a power of e.</summary>
    private const float Speed = 20;

    private const float Near = 1;

    /// <summary>Shorter steps are part of a movement already.</summary>
    private const float Jump = 60;

    private LayoutElement element = null!;
    private Vector2 goal;
    private Vector2 way;
    private bool hasPlace;

    protected override void OnAwake() => element = SceneObject.Need<LayoutElement>();

    protected override void OnEnabled() => (way, hasPlace) = (default, false);

    protected override void OnLateFrame()
    {
        Layout.Settle();
        var place = Rect.AnchoredPosition;
        if (place != goal + way)
        {
            var isSeen = hasPlace && (way != default || Vector2.Distance(goal, place) > Jump);
            (goal, way) = (place, isSeen ? goal + way - place : default);
        }
        hasPlace = !element.Ignore;
        if (way == default)
            return;
        way = way.Length() < Near ? default : way * MathF.Exp(-Speed * Time.DeltaTime);
        Rect.AnchoredPosition = goal + way;
    }
}
