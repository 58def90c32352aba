namespace Hollowmarch.Engine;

/// <summary>What the system around the window does for the program.</summary>
internal interface IPlatform
{
    string? Clipboard { get; set; }

    DeviceFacts Device { get; }

    /// <summary>Charge from 0 to 1; 1 for a machine without a battery.</summary>
    float BatteryLevel { get; }

    bool OpenUrl(string url);
}

/// <summary>The machine that the program runs on; sizes in megabytes.</summary>
public sealed record DeviceFacts
{
    public string Name { get; init; } = Environment.MachineName;

    public string OperatingSystem { get; init; } = System.Runtime.InteropServices.RuntimeInformation.OSDescription;

    public string ProcessorType { get; init; } = System.Runtime.InteropServices.RuntimeInformation.ProcessArchitecture.ToString();

    public int ProcessorCount { get; init; } = Environment.ProcessorCount;

    public int MemorySize { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>"OpenGL", or "Software" when the processor draws.</summary>
    public string GraphicsKind { get; init; } = "Software";

    public string GraphicsName { get; init; } = "";

    public string GraphicsVendor { get; init; } = "";

    public string GraphicsVersion { get; init; } = "";

    public float ScreenDpi { get; init; } = 96;

    public float RefreshRate { get; init; } = 60;
}
