namespace Quorvel.Framework;

/// <summary>The system's clipboard; a failure is logged and never stops the caller.</summary>
public static class Clipboard
{
    public static bool SetText(string text)
    {
        try
        {
            return App.Copy(text);
        }
        catch (Exception exception)
        {
            Log.Error($"[Clipboard] Unhandled exception while setting text to clipboard:\n{exception}");
            return false;
        }
    }

    /// <summary>Null when the clipboard is empty.</summary>
    public static string? GetText()
    {
        try
        {
            return App.Clipboard is { Length: > 0 } text ? text : null;
        }
        catch (Exception exception)
        {
            Log.Error($"[Clipboard] Unhandled exception while getting text from clipboard:\n{exception}");
            return null;
        }
    }
}
