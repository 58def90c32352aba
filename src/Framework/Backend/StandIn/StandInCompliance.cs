/*
 * Plays the compliance server inside the process. Answer parses the body, checks its signature and
 * picks a helper by path; consent paths only note a time in Answers. An email check takes two
 * requests: SendCode stores a code and posts it as a letter, then Verify uses it up and has the
 * backend write the player's data to a file. StandInBackend calls Answer under its lock and saves
 * the public properties afterwards, so the helpers change them without a lock of their own.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quorvel.Framework;

/// <summary>A letter that the stand-in would have sent. No letter leaves the computer; they are all kept in its file.</summary>
/// <param name="Enclosed">What the letter is about: a code, or the name of a file.</param>
public sealed record StandInLetter(string To, string Subject, string Text, string? Enclosed = null);

/// <summary>The privacy server: remembers the player's answers, shows what is known of them, and forgets it on request.</summary>
public sealed class StandInCompliance(StandInBackend backend) : StandInService
{
    /// <summary>When the pages of the game last changed in what they promise, in seconds since 1970. Every player is then asked again.</summary>
    public const long PagesVersion = 1_767_225_600;

    /// <summary>
    /// In seconds, with the limit itself included: a code sent at 1000 still passes at 1900 and
    /// fails at 1901.
    /// </summary>
    private const int CodeLasts = 15 * 60;
    private const int MostTries = 5;

    public override string Name => "compliance";

    /// <summary>Announces another version of the legal texts than that of the game's own pages.</summary>
    public string? LegalVersion { get; set; }

    /// <summary>The player's answers by the paths on which they came, and when.</summary>
    public Dictionary<string, DateTime> Answers { get; set; } = [];

    public string? Email { get; set; }

    public bool EmailIsVerified { get; set; }

    public string? Code { get; set; }

    public long CodeSent { get; set; }

    public int CodeTries { get; set; }

    /// <summary>The newest letter comes last.</summary>
    public List<StandInLetter> Outbox { get; set; } = [];

    /// <summary>Shows the player a letter that they would wait for in vain.</summary>
    [JsonIgnore]
    public Action<StandInLetter>? Deliver { get; set; }

    private string Secret => backend.Secrets.Get(Secrets.Compliance);

    public override StandInReply Answer(StandInRequest request)
    {
        // A body that is no JSON gives null, which ends the test before IsSigned and earns the
        // same 403 as a wrong signature.
        if (Read(request.Body) is not { } asked || !IsSigned(asked))
            return StandInReply.Error(403, QVRESTConsts.RemoteCoreErrorCodes.INVALID_REQUEST, "The signature is wrong");
        switch (request.Path)
        {
            case ComplianceServiceConsts.API.ENDPOINT__TOS_ACCEPT:
            case ComplianceServiceConsts.API.ENDPOINT__CONSENT_ACCEPT:
            case ComplianceServiceConsts.API.ENDPOINT__CONSENT_DENY:
            case ComplianceServiceConsts.API.ENDPOINT__CCPA_ACCEPT:
            case ComplianceServiceConsts.API.ENDPOINT__CCPA_DENY:
            case ComplianceServiceConsts.API.ENDPOINT__CCPA_DENY_ADJUST:
                // The path is the key, so the same answer given again replaces its time, while an
                // accept and a deny stand side by side.
                Answers[request.Path] = TimeUtils.GetCurrentDate();
                return UserData(asked);
            case ComplianceServiceConsts.API.ENDPOINT__GET_USER_DATA:
                return UserData(asked);
            case ComplianceServiceConsts.API.ENDPOINT__GET_LAST_AMENDED_LEGAL:
                return Legal();
            case ComplianceServiceConsts.API.ENDPOINT__PERSONAL_DATA_SHOW_REQUEST:
                SendCode((string?)asked["email"] ?? "");
                return UserData(asked);
            case ComplianceServiceConsts.API.ENDPOINT__PERSONAL_DATA_VERIFY_EMAIL:
                return Verify(asked);
            case ComplianceServiceConsts.API.ENDPOINT__PERSONAL_DATA_DELETE_REQUEST:
                // The backend calls Forget on each service, this one included, so the reply built
                // next carries neither email nor acceptance time.
                backend.ForgetPlayer();
                return UserData(asked);
            case ComplianceServiceConsts.API.ENDPOINT__GET_TEXT:
                return Text(asked);
            case ComplianceServiceConsts.API.ENDPOINT__GET_LANGUAGE_CONTENT:
                // The reply repeats the language as it was asked, even where the texts fall back
                // to English.
                return StandInReply.Ok(new { status = "ok", language = asked["language"], languageText = Translator.Read(LanguageOf(asked)) });
            default:
                return StandInReply.NotFound;
        }
    }

    private static SupportedLanguage LanguageOf(JObject asked) => Translator.LanguageFor((string?)asked["language"] ?? "") ?? SupportedLanguage.EN;

    public override void Forget()
    {
        // LegalVersion stays, because it is a setting and nothing known of the player.
        Answers.Clear();
        Outbox.Clear();
        Email = null;
        EmailIsVerified = false;
        Code = null;
        CodeSent = 0;
        CodeTries = 0;
    }

    private void SendCode(string email)
    {
        // Another address has to be verified afresh; asking again with the same one keeps its
        // verified state.
        if (email != Email)
            (Email, EmailIsVerified) = (email, false);
        // The new code replaces the last one, and its time and tries start over with it.
        Code = RandomNumberGenerator.GetString("0123456789", 6);
        (CodeSent, CodeTries) = (TimeUtils.GetEpochTimestamp(), 0);
        Send(new StandInLetter(email, "Your code", $"Your code is {Code}. It is good for a quarter of an hour.", Code));
    }

    private void Send(StandInLetter letter)
    {
        Outbox.Add(letter);
        // Answer can run on any thread, so the callback is handed to the main one. Deliver is read
        // only when the post runs; if it is null then, the letter just stays in Outbox.
        MainThread.Post(() => Deliver?.Invoke(letter));
    }

    private StandInReply Verify(JObject asked)
    {
        // The order counts: a try is used up only while a code exists and is in time. The old
        // value is compared, so tries 0 to 4 pass, and a sixth request sees 5 and fails even with
        // the right code.
        var isOpen = Code != null && TimeUtils.GetEpochTimestamp() - CodeSent <= CodeLasts && CodeTries++ < MostTries;
        if (!isOpen || (string?)asked["email"] != Email || (string?)asked["emailVerificationCode"] != Code)
            return StandInReply.Error(400, QVRESTConsts.RemoteCoreErrorCodes.INVALID_DATA, "The code is wrong or too old");
        (Code, EmailIsVerified) = (null, true);
        // Comes after the code is cleared and the address marked as verified, so the copy shows
        // both. The letter below is added later and is not in it.
        backend.Export();
        Send(new StandInLetter(Email!, "Your data", $"All that is known of you is in the file {StandInBackend.CopyFileName}.", StandInBackend.CopyFileName));
        return UserData(asked);
    }

    private StandInReply UserData(JObject asked)
    {
        // Read once, because the same number goes into the reply and into its hash; two readings
        // could fall in different seconds and no longer match.
        var now = TimeUtils.GetEpochTimestamp();
        var data = new JObject();
        foreach (var name in (ReadOnlySpan<string>)["appId", "appVersion", "language", "platform", "sdkVersion", "userId"])
            data[name] = asked[name];
        if (Email != null)
            (data["email"], data["emailIsVerified"]) = (Email, EmailIsVerified);
        // Only the acceptance of the terms is reported back; the other answers stay in Answers.
        if (Answers.TryGetValue(ComplianceServiceConsts.API.ENDPOINT__TOS_ACCEPT, out var accepted))
            data["policyAcceptedTime"] = accepted.ToString("O", CultureInfo.InvariantCulture);
        return StandInReply.Ok(new
        {
            status = "ok",
            responseTimestamp = now,
            header = Sign("appId", "appVersion", "language", "platform", now, "sdkVersion", "userId"),
            userdata = data,
        });

        // A string names a field of the request whose value is hashed; anything else is hashed as
        // its own text. So "appId" gives the id that was sent, and a now of 1700000000 gives
        // "1700000000".
        string? Sign(params object[] parts) =>
            QVRESTUtils.createHeaderHash(Secret, Array.ConvertAll(parts, part => part is string name ? (string?)asked[name] : $"{part}"));
    }

    private StandInReply Legal()
    {
        // Without a LegalVersion this is "1767225600". The same string is sent and hashed.
        var version = LegalVersion ?? PagesVersion.ToString(CultureInfo.InvariantCulture);
        return StandInReply.Ok(new
        {
            status = "ok",
            responseTimestamp = TimeUtils.GetEpochTimestamp(),
            version,
            header = QVRESTUtils.createHeaderHash(Secret, [version]),
        });
    }

    private StandInReply Text(JObject asked)
    {
        var now = TimeUtils.GetEpochTimestamp();
        var (language, key) = ((string?)asked["language"], (string?)asked["textKey"] ?? "");
        // Language and text are hashed just as they are sent; the text may be the English one when
        // the language is unknown. A key without a text gets a 404.
        return Translator.Read(LanguageOf(asked)).TryGetValue(key, out var text)
            ? StandInReply.Ok(new
            {
                status = "ok",
                responseTimestamp = now,
                language,
                textKey = key,
                textValue = text,
                header = QVRESTUtils.createHeaderHash(Secret, [language, key, text, $"{now}"]),
            })
            : StandInReply.NotFound;
    }

    private bool IsSigned(JObject asked)
    {
        // The values are handed to the hash in this order, so moving a name changes the signature
        // that is expected.
        var fields = new[] { "appId", "appVersion", "language", "platform", "requestTimestamp", "sdkVersion", "userId" };
        var signature = QVRESTUtils.createHeaderHash(Secret, Array.ConvertAll(fields, field => asked[field].AsText()));
        // The time this takes does not tell where the bytes differ; unequal lengths give false at
        // once.
        return CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(signature!), Encoding.UTF8.GetBytes((string?)asked["header"] ?? ""));
    }

    /// <summary>
    /// Turns a parse error into null, so that Answer can refuse the request instead of throwing.
    /// </summary>
    private static JObject? Read(string body)
    {
        try
        {
            return QVJson.Parse(body);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
