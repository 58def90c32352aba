namespace Quorvel.Framework;

/// <summary>
/// Waits in game time, so that a stopped game never loses a request to its time-out. The body of an error arrives as
/// the response's text.
/// </summary>
public sealed class HttpAdapterDownloadImpl(ICoroutineController i_coroutineController, float i_timeoutSeconds, HttpClient client)
    : HttpAdapterBaseImpl(i_coroutineController, i_timeoutSeconds, client)
{
    protected override IEnumerator<Wait?> ProcessRequest(RequestData request) =>
        request.Method == HttpMethod.Put ? ProcessWebRequest(request, HttpError.Client) : Download(request);

    private IEnumerator<Wait?> Download(RequestData request)
    {
        var asked = HttpReply.Fetch(Client, request);
        var end = Time.Now + request.Timeout;
        yield return Wait.Until(() => asked.IsCompleted || Time.Now > end);
        ProcessResponse(request, asked.IsCompleted && asked.Result is var reply
            ? new ResponseData(reply.Text, reply.Error == HttpError.None ? HttpError.None : HttpError.Client, reply.Bytes, reply.ErrorText, reply.Headers)
            : ResponseData.TimeoutResponse());
    }
}
