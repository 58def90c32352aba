using SkiaSharp;

namespace Quorvel.Framework;

/// <summary>Somebody who exists only in the stand-in's social network.</summary>
public sealed record SocialAccount(string Id, string Name, string Email)
{
    public long Score { get; set; }
}

/// <summary>A social network of a few invented people, all of them friends. It answers only those who are logged in.</summary>
public sealed class StandInSocial : StandInService
{
    public override string Name => "social";

    public IReadOnlyList<SocialAccount> Accounts { get; set; } =
    [
        new("1001", "Maple Reed", "maple@example.com") { Score = 320 },
        new("1002", "Otto Fern", "otto@example.com") { Score = 1250 },
        new("1003", "Juniper Holt", "juniper@example.com"),
    ];

    /// <summary>The player's login on this computer.</summary>
    public SocialToken? Session { get; set; }

    /// <summary>How the network may use the player's data.</summary>
    public IReadOnlyList<string> DataProcessingOptions { get; set; } = [];

    /// <summary>The id behind the player's other sign-in; nothing when there is none, or it was taken back.</summary>
    public string? AppleUser { get; set; }

    public override StandInReply Answer(StandInRequest request)
    {
        if (Session is not { } session || !request.Query.Split('&').Contains($"access_token={session.Text}")
            || Accounts.FirstOrDefault(account => account.Id == session.UserId) is not { } me)
            return StandInReply.Error(401, 190, "Nobody is logged in with this token");
        switch (request.Path.Split('/')[1..])
        {
            case ["me"]:
                return StandInReply.Ok(new { id = me.Id, name = me.Name });
            case ["me", "friends"]:
                return List(Accounts.Where(account => account != me).Select(static account => new { id = account.Id, name = account.Name }));
            case ["me", "permissions"]:
                return List(session.Permissions.Select(static permission => new { permission, status = "granted" }));
            case ["me", "scores"] when (long?)QVJson.Parse(request.Body)["score"] is { } score:
                me.Score = score;
                return StandInReply.Ok(new { success = true });
            case [_, "scores"]:
                return List(Accounts.Select(static account => new { score = account.Score, user = new { id = account.Id, name = account.Name } }));
            case [var id, "picture"] when Accounts.FirstOrDefault(account => account.Id == id) is { } account:
                return new StandInReply(200, "") { Bytes = Portrait(account) };
            default:
                return StandInReply.NotFound;
        }
    }

    public override void Forget()
    {
        Session = null;
        AppleUser = null;
        DataProcessingOptions = [];
    }

    private static StandInReply List(IEnumerable<object> data) => StandInReply.Ok(new { data });

    /// <summary>The first letter of the name on a colour of its own.</summary>
    private static byte[] Portrait(SocialAccount account)
    {
        const int size = FacebookRequests.PIC_SIZE;
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Clear(SKColor.FromHsl(account.Name.Sum(static letter => letter) * 37 % 360, 45, 55));
        using var font = new SKFont(SKTypeface.Default, size * 0.6f);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        surface.Canvas.DrawText(account.Name[..1], size / 2f, size * 0.7f, SKTextAlign.Center, font, paint);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
