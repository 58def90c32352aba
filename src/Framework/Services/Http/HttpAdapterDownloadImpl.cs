namespace Quorvel.Framework;

/// <summary>
/// Waits in game time, so that a stopped game never loses a request to its time-out. The body of an error arrives as
/// the response's text.
/// </summary>
public sealed class HttpAdapterDownloadImpl(ICoroutineController i_coroutineController, float i_timeoutSeconds, HttpClient client)
    : HttpAdapterBaseImpl(i_coroutineController, i_timeoutSeconds, client)
{
    protected override IEnumerator<Wait?> ProcessRequest(RequestData request)
    {
        var reply = HttpReply.Fetch(Client, request);
        var end = Time.Now + request.Timeout;
        yield return Wait.Until(() => reply.IsCompleted || Time.Now > end);
        ProcessResponse(request, reply.IsCompleted ? Response(request, reply.Result) : ResponseData.TimeoutResponse());
    }

    private static ResponseData Response(RequestData request, HttpReply reply)
    {
        var error = reply.Error == HttpError.None ? HttpError.None : HttpError.Client;
        return request.Method == HttpMethod.Put
            ? WebResponse(reply with { Error = error })
            : new ResponseData(reply.Text, error, reply.Bytes, error == HttpError.None ? null : reply.ErrorText, reply.Headers);
    }
}
