namespace Quorvel.Framework;

/// <summary>The facts of a failure; its text form is JSON.</summary>
public readonly record struct QVError(int ErrorCode, int SubErrorCode, string ErrorMessage, string? DetailMessage, Exception? RootException)
{
    public override string ToString() => QVJson.Serialize(new
    {
        ErrorCode,
        SubErrorCode,
        ErrorMessage,
        DetailMessage,
        RootException = RootException?.Message,
    });
}

/// <summary>A failure of the framework, with its eight-digit code.</summary>
public sealed class QVException(int errorCode, string message, Exception? rootException = null) : Exception(message, rootException)
{
    public QVException(QVError error) : this(error.ErrorCode, error.ErrorMessage, error.RootException) =>
        qvError = error with { SubErrorCode = 0 };

    public QVError qvError { get; } = new(errorCode, 0, message, null, rootException);

    public int ErrorCode => errorCode;

    /// <summary>The error that caused this one.</summary>
    public Exception? RootException => InnerException;
}
