using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Puts the game's settings for the framework's services where they look for them. What stands there already stays.</summary>
public static class ContextInitializer
{
    public const string ApplicationId = "hollowmarcha";

    /// <summary>The collector of analytics events knows the game by a name of its own.</summary>
    private const string AnalyticsApplicationId = "cntqwydgmhud";

    private static Secrets Secrets => Backend.Current.Secrets;

    public static void Initialize() => ContextBuilder.Create()
        .BeginContext("AnalyticsService")
        .PutData("Environment", QVEnvironment.PRODUCTION)
        .PutData("ApplicationId", AnalyticsApplicationId)
        .PutData("AdjustAppToken", Secrets.Get("attribution app token", 12, Quorvel.Framework.Secrets.LowerCase))
        .PutData("BufferType", BufferType.ASYNC_THREAD_OPTIMIZED)
        .PutData("AdjustAttributionEventToken", "")
        .PutData("AdjustRevenueEventToken", Secrets.Get("attribution revenue event token", 6, Quorvel.Framework.Secrets.LowerCase))
        .PutData("AdjustCustomEventTokenMap", new Dictionary<string, string>())
        .EndContext()
        .BeginContext("GDPRClientService")
        .PutData("GDPRSkipConsentApproval", true)
        .PutData("HashSecretCode", Secrets.Get(Quorvel.Framework.Secrets.Compliance))
        .PutData("RollbackTimeScaleValue", 1f)
        .EndContext()
        .BeginContext(NotificationServiceConstants.CONTEXT_NAME)
        .PutData(NotificationServiceConstants.DEFAULT_OPTIONS, new NotificationOptions
        {
            smallIcon = "ic_stat",
            largeIcon = "ic_launcher",
            autoCancel = false,
        })
        .EndContext()
        .BeginContext("AudioService")
        .PutData("audio_data_list", Constants.Audio.Clips)
        .PutData("audio_delay_offset_dictionary", Constants.Audio.Durations)
        .PutData("audio_group_list", Constants.Audio.Groups);
}
