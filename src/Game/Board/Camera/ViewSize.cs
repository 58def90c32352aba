namespace Quorvel.Pinegrove;

/// <summary>How near the camera stands. A wide window is low, so there it stands nearer; in both whole rows lie between the panels.</summary>
internal static class ViewSize
{
    private const float InWideWindow = 0.8f;

    public static float Find() => Constants.Camera.CAMERA_DEFAULT_SIZE * (Screen.IsWide ? InWideWindow : 1);
}
