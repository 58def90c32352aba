namespace Quorvel.Framework;

public static class QVDeviceInfo
{
    /// <summary>Whether the screen has a notch that layouts must keep clear of; windows have none.</summary>
    public static bool IsPhoneX() => false;
}
