using App = Quorvel.Framework.QVApp;
using ContextKeys = Quorvel.Framework.CoreAppConsts.Context;

namespace Quorvel.Framework;

/// <summary>What services ask about the application they run in.</summary>
public static class CoreAppHelper
{
    public static class QVApp
    {
        public static string? AppID => App.AppID;

        public static string? AppVersion => App.AppVersion;

        public static string? PlatformStr => App.PlatformStr;

        public static QVPlatform Platform => App.Platform;

        public static int AppBuildNumber => App.AppBuildNumber;

        public static QVEnvironment Environment => App.Environment;
    }

    public static class CoreAppConsts
    {
        public static class Context
        {
            /// <summary>The value of a constant by its name: "KEY__USER_ID" is "userid".</summary>
            public static string GetValue(string name) => typeof(ContextKeys).GetField(name)?.GetRawConstantValue() as string
                ?? throw new ArgumentException($"Unable to get CoreAppConsts.Context.{name} property");
        }
    }
}
