namespace Quorvel.Pinegrove;

/// <summary>A part of the head-up display.</summary>
public class Panel<TProperties> : ScreenController<TProperties>, IPanel where TProperties : PanelProperties
{
    public PanelPriority defaultPriority = PanelPriority.Normal;

    public PanelPriority DefaultPriority => defaultPriority;
}

public class Panel : Panel<PanelProperties>;
