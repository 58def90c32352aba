namespace Hollowmarch.Engine;

/// <summary>Tells how the device is being turned, where it can feel that: tablets and hand-held computers.</summary>
public abstract class Gyroscope
{
    public abstract bool IsSupported { get; }

    /// <summary>The sensor costs power only while this is true.</summary>
    public abstract bool IsOn { get; set; }

    /// <summary>Degrees a second about the axes to the right and upwards; nothing while it is off.</summary>
    public abstract Vector2 RotationRate { get; }
}
