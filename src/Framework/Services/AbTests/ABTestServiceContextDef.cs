namespace Quorvel.Framework;

/// <summary>Which tests the player may be taken into.</summary>
public enum EnumTestImplPolicy
{
    /// <summary>Every test that comes with its variant's data.</summary>
    WEAK,

    /// <summary>Only those that the game has an <see cref="ITestImpl"/> for.</summary>
    STRICT,
}

/// <summary>The settings of <see cref="ABTestService"/>. All but the version may be missing.</summary>
public sealed class ABTestServiceContextDef : ISubContextDef
{
    public const string NAME = "ctx/abservice";
    public const string KEY__SDK_VERSION = "SDKVersion";
    public const string KEY__FORCE_DISABLE = "forcedisable";

    /// <summary>Seconds between two questions for a test.</summary>
    public const string KEY__REGISTER_TEST_CALL_TIME_LIMIT = "registertestcalltimelimit";
    public const string KEY__TEST_IMPLEMENTATION_POLICY = "testimplementationpolicy";
    public const string KEY__TEST_IMPLEMENTATIONS = "testimplementations";

    /// <summary>Seconds until a request is given up.</summary>
    public const string KEY__TIMEOUT = "abservicetimeoutvalue";

    public void Init() => ContextBuilder.Create().BeginContext(NAME).PutData(KEY__SDK_VERSION, ABTestServiceConsts.SDK_VERSION);

    public bool Validate(out string reason)
    {
        if (!Context.GetInstance().HasContext(NAME))
        {
            reason = $"Context {NAME}is missing.";
            return false;
        }
        var faults = "";
        if (string.IsNullOrEmpty(Context.GetInstance().GetData(NAME, KEY__SDK_VERSION) as string))
            faults += $"Missing:{KEY__SDK_VERSION},";
        Check<long>(KEY__REGISTER_TEST_CALL_TIME_LIMIT);
        Check<bool>(KEY__FORCE_DISABLE);
        Check<IReadOnlyList<ITestImpl>>(KEY__TEST_IMPLEMENTATIONS);
        reason = $"Problem on context parameters : [{NAME}]: {faults}";
        return faults == "";

        void Check<T>(string key)
        {
            if (Context.GetInstance().ContainsData(NAME, key) && Context.GetInstance().GetData(NAME, key) is not T)
                faults += $"Invalid:{key},";
        }
    }
}
