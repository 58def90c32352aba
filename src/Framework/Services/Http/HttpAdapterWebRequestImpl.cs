namespace Quorvel.Framework;

/// <summary>
/// Waits whole seconds of real time and tells network failures from refusals. The body of an error arrives as the
/// error's payload.
/// </summary>
public sealed class HttpAdapterWebRequestImpl(ICoroutineController i_coroutineController, float i_timeoutSeconds, HttpClient client)
    : HttpAdapterBaseImpl(i_coroutineController, i_timeoutSeconds, client)
{
    protected override IEnumerator<Wait?> ProcessRequest(RequestData request)
    {
        var reply = HttpReply.Fetch(Client, request);
        var end = Time.UnscaledNow + MathF.Ceiling(request.Timeout);
        yield return Wait.Until(() => reply.IsCompleted || Time.UnscaledNow > end);
        ProcessResponse(request, WebResponse(reply.IsCompleted ? reply.Result : HttpReply.Failed(HttpError.Network, "Request timeout")));
    }
}
