using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quorvel.Framework;

/// <summary>What is asked of the social network. Each question ends in one call of either callback; a cancelled login in none.</summary>
internal static class FacebookRequests
{
    public const int PIC_SIZE = 200;

    private const string Details = "?fields=id,cover,name,first_name,middle_name,last_name,age_range,link,gender,locale,picture,timezone,"
        + "updated_time,verified,currency,installed,install_type,is_shared_login,email";

    public static void LoginWithReadPermissions(ISocialSdk sdk, IReadOnlyList<string> scope, Action success, Action failure) =>
        sdk.LogIn(scope, result =>
        {
            if (!result.IsCancelled)
                (string.IsNullOrEmpty(result.Error) && sdk.CurrentToken != null ? success : failure)();
        });

    /// <summary>Whoever cancels has lost nothing as long as somebody is logged in.</summary>
    public static void LoginWithPublishPermissions(ISocialSdk sdk, IReadOnlyList<string> scope, Action success, Action failure) =>
        sdk.LogIn(scope, result => (string.IsNullOrEmpty(result.Error) && sdk.CurrentToken != null ? success : failure)());

    public static void GetMe(ISocialSdk sdk, Action<FBUser> success, Action failure, bool detailed) =>
        Ask(sdk, detailed ? "/me" + Details : "/me", static (answer, text) => new FBUser { Id = Text(answer, "id"), Name = Text(answer, "name"), RawData = text }, success, failure);

    public static void GetFriends(ISocialSdk sdk, Action<FBUser[]> success, Action failure) =>
        Ask(sdk, "me/friends", static (answer, _) => Data(answer).Select(static friend => new FBUser { Id = Text(friend, "id"), Name = Text(friend, "name") }).ToArray(), success, failure);

    public static void Permissions(ISocialSdk sdk, Action<string[]> success, Action failure) =>
        Ask(sdk, "/me/permissions", static (answer, _) => Data(answer).Select(static entry => Text(entry, "permission")).ToArray(), success, failure);

    /// <param name="success">Gets the score of each player's id, in the network's order.</param>
    public static void GetScores(ISocialSdk sdk, Action<OrderedDictionary<string, long>> success, Action failure) =>
        Ask(sdk, sdk.ApplicationId + "/scores?fields=score,user&limit=1000", static (answer, _) =>
        {
            var scores = new OrderedDictionary<string, long>();
            foreach (var entry in Data(answer))
                scores.Add(Text(entry["user"] as JObject, "id"), entry["score"] is JValue { Value: long score } ? score : throw new JsonException("no score"));
            return scores;
        }, success, failure);

    public static void SetScore(ISocialSdk sdk, long score, Action success, Action failure)
    {
        if (!sdk.IsInitialized)
            return;
        var form = new Dictionary<string, string> { ["score"] = score.ToString(CultureInfo.InvariantCulture) };
        sdk.Request("/me/scores", form, answer => (string.IsNullOrEmpty(answer.Error) ? success : failure)());
    }

    /// <summary>The address holds the player's token, so nobody may log it.</summary>
    public static void GetPicture(ISocialSdk sdk, string facebookId, Action<Texture>? success, Action? failure)
    {
        var token = Uri.EscapeDataString(sdk.CurrentToken?.Text ?? "");
        var address = $"{Backend.Current.AddressOf("social")}/{Uri.EscapeDataString(facebookId)}/picture?width={PIC_SIZE}&height={PIC_SIZE}&access_token={token}";
        Download(address, mayLieElsewhere: true);

        // The network may answer with the place of the picture, which everybody may see, so the token stays here.
        void Download(string from, bool mayLieElsewhere)
        {
            const float timeout = 15;
            IHttpAdapter download = new HttpAdapterDownloadImpl(new CoroutineContollerImpl(), timeout, Backend.Current.Client);
            download.Get(from, (_, error, bytes, _, headers) =>
            {
                if (error == HttpError.None && Texture.TryDecode(bytes) is { } picture)
                    success?.Invoke(picture);
                else if (mayLieElsewhere && headers?.GetValueOrDefault("Location") is { } place)
                    Download(place, mayLieElsewhere: false);
                else
                    failure?.Invoke();
            }, i_onlyBytes: true, i_includeHTTPHeadersInCallback: true);
        }
    }

    private static void Ask<T>(ISocialSdk sdk, string path, Func<JObject, string, T> read, Action<T> success, Action failure) =>
        sdk.Request(path, null, answer =>
        {
            T result;
            try
            {
                if (!string.IsNullOrEmpty(answer.Error))
                    throw new JsonException(answer.Error);
                result = read(QVJson.Parse(answer.Text), answer.Text);
            }
            catch (Exception exception) when (exception is JsonException or ArgumentException)
            {
                failure();
                return;
            }
            success(result);
        });

    private static IEnumerable<JObject> Data(JObject answer) =>
        (answer["data"] as JArray ?? throw new JsonException("no data")).Select(static entry => entry as JObject ?? throw new JsonException("no object"));

    private static string Text(JObject? entry, string name) => (string?)(entry?[name] as JValue) ?? throw new JsonException($"no {name}");
}
