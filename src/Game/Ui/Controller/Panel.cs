namespace Quorvel.Pinegrove;

/// <summary>A part of the head-up display.</summary>
public class Panel<TProperties> : ScreenController<TProperties>, IPanel where TProperties : PanelProperties
{
    public PanelPriority defaultPriority = PanelPriority.Normal;

    public PanelPriority DefaultPriority => defaultPriority;

    /// <summary>The way in which panels come and go: from beyond the edge that they belong to. They take no taps before they are there.</summary>
    protected void SlideIn(Vector2 from) => SceneObject.Add<SlideTransition>(slide =>
    {
        slide.InStartPosition = slide.OutEndPosition = from;
        slide.InDuration = 0.2f;
        slide.OutDuration = 0.2f;
    });
}

public class Panel : Panel<PanelProperties>;
