namespace Quorvel.Framework;

public enum QVPlatform
{
    UNKNOWN,
    EDITOR,
    IOS,
    ANDROID,
    AMAZON,
}

public enum QVEnvironment
{
    UNKNWON,
    DEVELOPMENT,
    TEST,
    STAGING,
    PRODUCTION,
}

public enum QVMode
{
    DEBUG,
    PRODUCTION,
    PRODUCTION_DEBUG,
}

/// <summary>The names that the application object shares with the services.</summary>
public static class CoreAppConsts
{
    public const string SDK_VERSION = "0.26.5";

    public static class QVEvent
    {
        public const string QVAPP_INIT_COMPLETE = "qvapp-init-complete";
    }

    /// <summary>The context that holds the application's identity, and its keys.</summary>
    public static class Context
    {
        public const string NAME = "ctx/coreapp";
        public const string KEY__SDK_VERSION = "SDKVersion";
        public const string KEY__QV_APP_ID = "qvappid";
        public const string KEY__PLATFORM = "platform";
        public const string KEY__PLATFORM_STR = "platformstr";
        public const string KEY__ENVIRONMENT = "environment";
        public const string KEY__ENVIRONMENT_STR = "environmentstr";
        public const string KEY__APP_RUN_MODE = "apprunmode";
        public const string KEY__BUNDLE_ID = "bundleid";
        public const string KEY__BUNDLE_VERSION = "bundleversion";
        public const string KEY__BUNDLE_BUILD_NUMBER = "bundlebuildnumber";
        public const string KEY__SKIP_USING_DATABASE_FUTURE_ADAPTERS = "skipusingdatabasefutureadapters";
        public const string KEY__VERSION_TRACKING_ENABLED = "versiontrackingenabled";
        public const string KEY__VERSION_CHANGE_MIGRATOR_MAP = "versionchangemigratormap";
        public const string KEY__USER_ID = "userid";
    }
}
