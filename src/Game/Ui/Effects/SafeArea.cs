namespace Quorvel.Pinegrove;

/// <summary>Keeps its rectangle within the part of the display that nothing covers.</summary>
public sealed class SafeArea : Behaviour
{
    private Rect lastSafeArea;

    public void Refresh()
    {
        var area = GetSafeArea();
        if (area != lastSafeArea)
            ApplySafeArea(area);
    }

    /// <summary>A window has neither notches nor round corners: all of it is safe.</summary>
    public static Rect GetSafeArea() => new(0, 0, Screen.Width, Screen.Height);

    public void ApplySafeArea(Rect area)
    {
        lastSafeArea = area;
        Rect.AnchorMin = new Vector2(area.X, area.Y) / Screen.Size;
        Rect.AnchorMax = new Vector2(area.XMax, area.YMax) / Screen.Size;
    }

    protected override void OnAwake()
    {
        Refresh();
        StartRoutine(LookAgain());
    }

    /// <summary>A system may know its display only some moments after the start.</summary>
    private IEnumerator<Wait?> LookAgain()
    {
        Log.Info($"Starting safe area check {GetSafeArea()}");
        yield return Wait.Seconds(1);
        var area = GetSafeArea();
        Refresh();
        Log.Info($"Updated safe area {area}");
    }
}
