namespace Quorvel.Framework;

/// <summary>A failure of the framework, with its eight-digit code.</summary>
public sealed class QVException(int errorCode, string message, Exception? rootException = null) : Exception(message, rootException)
{
    public int ErrorCode => errorCode;

    /// <summary>The error that caused this one.</summary>
    public Exception? RootException => InnerException;
}
