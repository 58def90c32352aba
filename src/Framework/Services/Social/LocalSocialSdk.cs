using System.Security.Cryptography;

namespace Quorvel.Framework;

/// <summary>Lets the player choose one of the accounts with these names; nothing when they cancel.</summary>
public delegate void AccountChooser(IReadOnlyList<string> names, Action<int?> chosen);

/// <summary>Signs in to the stand-in's social network, whose people are invented. The login outlives the run.</summary>
public sealed class LocalSocialSdk(AccountChooser chooser) : ISocialSdk
{
    private const float Timeout = 15;

    private readonly Backend backend = Backend.Current;
    private readonly IHttpAdapter httpAdapter = new HttpAdapterWebRequestImpl(new CoroutineContollerImpl(), Timeout, Backend.Current.Client);

    public bool IsInitialized { get; private set; }

    public SocialToken? CurrentToken => IsInitialized ? Network.Session : null;

    public string ApplicationId => "hollowmarch";

    private StandInSocial Network => backend.StandIn.Get<StandInSocial>();

    public void Initialize(Action completed) => MainThread.Post(() =>
    {
        IsInitialized = true;
        completed();
    });

    public void LogIn(IReadOnlyList<string> permissions, Action<SocialLoginResult> completed) => MainThread.Post(() =>
    {
        if (backend.Network == NetworkState.None)
        {
            completed(new SocialLoginResult(false, "There is no connection"));
            return;
        }
        chooser([.. Network.Accounts.Select(static account => account.Name)], index =>
        {
            // Index 0 is a real choice, the first account; only null counts as cancelled and
            // leaves the session as it was. The token is saved before completed runs, so the
            // callback can already read CurrentToken.
            if (index is { } chosen)
                Remember(new SocialToken(RandomNumberGenerator.GetHexString(32, lowercase: true), Network.Accounts[chosen].Id, permissions));
            completed(new SocialLoginResult(index == null));
        });
    });

    public void LogOut() => Remember(null);

    public void Request(string path, IReadOnlyDictionary<string, string>? form, Action<SocialAnswer> completed)
    {
        // The token joins a query that is already there: "/me?fields=id" ends as
        // "me?fields=id&access_token=...", while "me" gets a "?" instead. Trimming the leading
        // slash avoids a double one.
        var address = $"{backend.AddressOf("social")}/{path.TrimStart('/')}{(path.Contains('?') ? '&' : '?')}access_token={CurrentToken?.Text}";
        if (form == null)
            httpAdapter.Get(address, Answer);
        else
            httpAdapter.Post(address, QVJson.Serialize(form), Answer);

        void Answer(string text, HttpError error, byte[]? bytes, string? errorPayload, IReadOnlyDictionary<string, string>? headers) =>
            completed(new SocialAnswer(error == HttpError.None ? null : $"{error}", text));
    }

    /// <summary>
    /// Nobody is asked; the answer is worked out from the request. Except is a set operation, so it
    /// also removes duplicates: a, a, b, c without b gives a, c.
    /// </summary>
    public void SendAppRequest(SocialAppRequest request, Action<SocialAppRequestResult> completed) =>
        MainThread.Post(() => completed(new SocialAppRequestResult(false, null, [.. request.To.Except(request.ExcludeIds)])));

    public void SetDataProcessingOptions(IReadOnlyList<string> options, int country = 0, int state = 0)
    {
        Network.DataProcessingOptions = options;
        backend.StandIn.Save();
    }

    private void Remember(SocialToken? token)
    {
        Network.Session = token;
        backend.StandIn.Save();
    }
}
