namespace Quorvel.Pinegrove;

/// <summary>The side of its point on which a tooltip stands.</summary>
public enum PositionDirection
{
    Top = 0,
    Right = 1,
    Left = 2,
    Bottom = 3,
}

/// <summary>What a tooltip says, and where.</summary>
public sealed class TooltipData
{
    public string resource = "Tooltips/GenericTooltip";
    public string text = "";
    public int width = 400;

    /// <summary>-1 is as high as the text.</summary>
    public int height = -1;

    /// <summary>Room for the thing that the tooltip is about.</summary>
    public Vector2 offsetSize;
    public Vector2 screenPosition = Screen.Size / 2;
    public PositionDirection preferredDirection;
}

/// <summary>Shows one tooltip at a time, until the next touch. Nothing uses it yet.</summary>
public sealed class UITooltipManager : Behaviour
{
    private readonly Dictionary<string, List<SceneObject>> pool = [];
    private string currentTooltipResource = "";
    private SceneObject? currentTooltip;

    public RectTransform mainCanvas = null!;

    public static UITooltipManager? Instance { get; private set; }

    public void Show(TooltipData data)
    {
        Close();
        var tooltip = Take(data.resource);
        tooltip.Need<UITooltip>().Show(mainCanvas, data);
        (currentTooltip, currentTooltipResource) = (tooltip, data.resource);
    }

    protected override void OnAwake() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }

    protected override void OnFrame()
    {
        if (Input.Fingers.Any(static finger => finger.Phase == FingerPhase.Down))
            Close();
    }

    private void Close()
    {
        if (currentTooltip == null)
            return;
        currentTooltip.SetActive(false);
        pool[currentTooltipResource].Add(currentTooltip);
        currentTooltip = null;
    }

    private SceneObject Take(string resource)
    {
        if (!pool.TryGetValue(resource, out var idle))
            pool[resource] = idle = [];
        if (idle is not [var tooltip, ..])
            return Templates.Load(resource)!.Instantiate(SceneObject, active: false);
        idle.RemoveAt(0);
        return tooltip;
    }
}
