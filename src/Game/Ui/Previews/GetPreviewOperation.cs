namespace Quorvel.Pinegrove;

/// <summary>How many pixels the pictures of objects get.</summary>
public sealed class ObjectPreviewerSettings
{
    public Quality quality;

    public enum Quality
    {
        Full = 0,
        Half = 1,
        Quarter = 2,
        Double = 3,
    }
}

/// <summary>The wish for an object's picture, and later the picture.</summary>
public sealed class GetPreviewOperation(string id, int width, int height, ObjectPreviewerSettings? overrideSettings)
{
    public readonly string id = id;
    public readonly int width = width;
    public readonly int height = height;
    public readonly ObjectPreviewerSettings? overrideSettings = overrideSettings;
    public Texture? texture;

    /// <summary>The frame that the object asks for, and what its picture really covers.</summary>
    public CustomObjectPreviewSize.Data? customSize;
    public CustomObjectPreviewSize.Data? worldSize;
    public bool isDone;
    public bool isError;

    /// <summary>Nobody wants the picture any more, and none will come.</summary>
    public bool isCancelled;
    public string errorText = "";

    public bool keepWaiting => !isDone && !isError && !isCancelled;

    internal void Fail(string text) => (isError, errorText) = (true, text);
}
