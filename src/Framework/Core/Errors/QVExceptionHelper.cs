using System.Globalization;

namespace Quorvel.Framework;

/// <summary>Makes exceptions whose messages all read alike: the code in brackets, the text, and where it came from.</summary>
public static class QVExceptionHelper
{
    /// <summary>An error with the registered text of its code.</summary>
    /// <param name="source">The type that fails.</param>
    public static QVException CreateException(int errorCode, Type? source, params string[] args) =>
        new(errorCode, CreateErrorMessage(errorCode, source, args));

    /// <summary>An error with a text of its own.</summary>
    public static QVException CreateException(int errorCode, string? message, params string[] args) =>
        new(errorCode, CreateErrorMessage(errorCode, message, args));

    /// <summary>An error with the text of the one that caused it.</summary>
    public static QVException CreateException(int errorCode, Exception exception, params string[] args) =>
        new(errorCode, CreateErrorMessage(errorCode, exception.Message, args), exception);

    public static string CreateErrorMessage(int errorCode, Type? source, params string[] args)
    {
        var text = QVErrorRepository.GetErrorMessage(errorCode);
        return text == null
            ? $"[{errorCode}] [message_not_defined]"
            : Fill($"[{errorCode}] {text} [source:{source?.FullName ?? "undefined_source"}]", args);
    }

    public static string CreateErrorMessage(int errorCode, string? message, params string[] args)
    {
        if (string.IsNullOrEmpty(message))
            return $"[{errorCode}]  [message_not_defined] " + (args.Length == 0 ? "" : $"[args:{string.Join(", ", args)}]");
        return $"[{errorCode}] " + Fill(message, args);
    }

    /// <summary>Messages from outside may hold braces of any kind; hiding the real error behind them would be worse than an unfilled text.</summary>
    internal static string Fill(string text, string[] args)
    {
        if (args.Length == 0)
            return text;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, args);
        }
        catch (FormatException)
        {
            return text;
        }
    }
}
