namespace Hollowmarch.Engine;

/// <summary>What the system around the window does for the program.</summary>
internal interface IPlatform
{
    string? Clipboard { get; }

    NetworkState Network { get; }

    DeviceFacts Device { get; }

    /// <summary>Charge from 0 to 1; 1 for a machine without a battery.</summary>
    float BatteryLevel { get; }

    Gyroscope Gyroscope { get; }

    bool SetClipboard(string text);

    /// <summary>Opens a page, a folder or a mail with the program that the user has for it.</summary>
    /// <param name="onFailed">Hears when there is none, maybe only after some seconds.</param>
    void OpenUrl(string url, Action? onFailed);

    /// <summary>Starts the program with other arguments, as a process that outlives this one.</summary>
    void StartAside(IReadOnlyList<string> arguments);
}

/// <summary>How the machine is connected.</summary>
public enum NetworkState
{
    None,

    /// <summary>Over a telephone network, which may cost the player money.</summary>
    Carrier,

    /// <summary>By cable or wireless.</summary>
    Local,
}

/// <summary>The machine that the program runs on; sizes in megabytes.</summary>
public sealed record DeviceFacts
{
    public string Name { get; init; } = Environment.MachineName;

    /// <summary>As its maker calls it, where the system tells that.</summary>
    public string Model { get; init; } = ReadModel();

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

    private static string ReadModel()
    {
        const string file = "/sys/class/dmi/id/product_name";
        try
        {
            return File.Exists(file) ? File.ReadAllText(file).Trim() : "PC";
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return "PC";
        }
    }
}
