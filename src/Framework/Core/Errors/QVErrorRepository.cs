namespace Quorvel.Framework;

/// <summary>The texts of all error codes. A text, once registered, stays.</summary>
public static class QVErrorRepository
{
    private static readonly Dictionary<int, string> errorRepo = [];
    private static bool flagStarted;

    /// <summary>Registers the framework's own codes; looking up a text does it too.</summary>
    public static void Start()
    {
        if (flagStarted)
            return;
        flagStarted = true;
        RegisterError(QVCoreErrors.ERROR_MESSAGE_MAP);
    }

    public static bool IsStarted() => flagStarted;

    public static void RegisterError(int errorCode, string? errorMessage)
    {
        if (errorCode <= 0 || string.IsNullOrEmpty(errorMessage))
            throw Refusal("Invalid parameters...");
        if (errorCode == QVCoreErrors.ERROR_REPOSITORY_CANNOT_REGISTER || !errorRepo.TryAdd(errorCode, errorMessage))
            throw Refusal("Error code already registered...");
    }

    /// <summary>Registers the pairs in their order; the first failure ends it, and earlier pairs stay.</summary>
    public static void RegisterError(IReadOnlyDictionary<int, string>? errorMap)
    {
        if (errorMap is not { Count: > 0 })
            throw Refusal("Invalid parameters...");
        foreach (var (code, message) in errorMap)
            RegisterError(code, message);
    }

    public static string? GetErrorMessage(int errorCode)
    {
        Start();
        return errorRepo.GetValueOrDefault(errorCode);
    }

    /// <summary>The registered text with its places filled.</summary>
    public static string? GetErrorMessage(int errorCode, params string[] args) =>
        GetErrorMessage(errorCode) is { } text ? QVExceptionHelper.Fill(text, args) : null;

    internal static void Reset()
    {
        errorRepo.Clear();
        flagStarted = false;
    }

    private static QVException Refusal(string reason) => QVExceptionHelper.CreateException(
        QVCoreErrors.ERROR_REPOSITORY_CANNOT_REGISTER, "Cannot register error to repository. Reason: " + reason);
}
