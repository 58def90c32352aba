using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Puts the game's settings for the framework's services where they look for them. What stands there already stays.</summary>
public static class ContextInitializer
{
    public const string ApplicationId = "hollowmarcha";

    public static void Initialize() => ContextBuilder.Create()
        .BeginContext("AnalyticsService")
        .PutData("Environment", QVEnvironment.PRODUCTION)
        .PutData("ApplicationId", ApplicationId)
        .EndContext()
        .BeginContext("AudioService")
        .PutData("audio_data_list", Constants.Audio.Clips)
        .PutData("audio_delay_offset_dictionary", Constants.Audio.Durations)
        .PutData("audio_group_list", Constants.Audio.Groups);
}
