namespace Quorvel.Framework;

/// <summary>
/// Waits whole seconds of real time and tells network failures from refusals. The body of an error arrives as the
/// error's payload.
/// </summary>
public sealed class HttpAdapterWebRequestImpl(ICoroutineController i_coroutineController, float i_timeoutSeconds, HttpClient client)
    : HttpAdapterBaseImpl(i_coroutineController, i_timeoutSeconds, client)
{
    protected override IEnumerator<Wait?> ProcessRequest(RequestData request) => ProcessWebRequest(request, HttpError.Network);
}
