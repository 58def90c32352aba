using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>What went wrong, as a record. Its text form is JSON.</summary>
public readonly record struct QVError(
    int ErrorCode, int SubErrorCode, string? ErrorMessage, string? DetailMessage = null, Exception? RootException = null)
{
    public override string ToString() => JsonConvert.SerializeObject(this);
}

/// <summary>A failure of the framework, with its eight-digit code.</summary>
public class QVException(int errorCode, string message, Exception? rootException = null) : Exception(message, rootException)
{
    private readonly QVError qvError = new(errorCode, 0, message, null, rootException);

    public int ErrorCode => qvError.ErrorCode;

    public Exception? RootException => qvError.RootException;
}
