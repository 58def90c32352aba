using System.Reflection;

namespace Quorvel.Framework;

/// <summary>Writes down what application this is. Whatever stands there already wins.</summary>
public static class CoreAppContextInitializer
{
    private static readonly QVPlatform Platform = ReadBuildSetting<QVPlatform>();
    private static readonly QVEnvironment Environment = ReadBuildSetting<QVEnvironment>();

    public static void Run(QVAppConfig config) => ContextBuilder.Create()
        .BeginContext(CoreAppConsts.Context.NAME)
        .PutData(CoreAppConsts.Context.KEY__SDK_VERSION, CoreAppConsts.SDK_VERSION)
        .PutData(CoreAppConsts.Context.KEY__QV_APP_ID, config.QVAppID)
        .PutData(CoreAppConsts.Context.KEY__PLATFORM, Platform)
        .PutData(CoreAppConsts.Context.KEY__PLATFORM_STR, CommonUtils.EnumToString(Platform, toLower: true))
        .PutData(CoreAppConsts.Context.KEY__ENVIRONMENT, Environment)
        .PutData(CoreAppConsts.Context.KEY__ENVIRONMENT_STR, CommonUtils.EnumToString(Environment, toLower: true))
        .PutData(CoreAppConsts.Context.KEY__APP_RUN_MODE, config.Mode ?? QVMode.PRODUCTION)
        .PutData(CoreAppConsts.Context.KEY__BUNDLE_ID, AppSettings.bundleIdentifier)
        .PutData(CoreAppConsts.Context.KEY__BUNDLE_VERSION, AppSettings.version)
        .PutData(CoreAppConsts.Context.KEY__BUNDLE_BUILD_NUMBER, AppSettings.buildNumber)
        .PutData(CoreAppConsts.Context.KEY__SKIP_USING_DATABASE_FUTURE_ADAPTERS, config.SkipUsingFutureDatabaseAdapters);

    /// <summary>The project file says what the build is for.</summary>
    private static T ReadBuildSetting<T>() where T : struct, Enum => CommonUtils.ParseEnum<T>(
        typeof(CoreAppContextInitializer).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(static setting => setting.Key == typeof(T).Name).Value!);
}

/// <summary>Hands the environment to the analytics service's settings.</summary>
public static class CoreSDKContextUpdater
{
    public const string CONTEXT_NAME = "AnalyticsService";

    public static void Run() => ContextBuilder.Create()
        .BeginContext(CONTEXT_NAME)
        .PutData("Environment", QVApp.Environment);
}
