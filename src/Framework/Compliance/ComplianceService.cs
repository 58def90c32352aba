using Hollowmarch.Engine;

namespace Quorvel.Framework;

public static class ComplianceServiceConsts
{
    public const string SDK_VERSION = "1.1.1";
    public const string BOOT_COMPLETE = "compliance-boot-complete";
}

/// <summary>Privacy: the game goes on only after this service has raised "compliance-boot-complete".</summary>
public interface IComplianceService : IService
{
    /// <summary>Lets the player look at earlier choices and change them.</summary>
    void ShowPrivacyPolicySettings();
}

/// <summary>No privacy notices yet: it reports the stored consent one frame after its start.</summary>
public sealed class ComplianceService : AbstractService, IComplianceService
{
    [ServiceDependency(typeof(IPersistencyService))]
    private readonly IPersistencyService persistency = null!;

    public override void Start() => SceneAttachment.AttachCoroutine(Boot());

    /// <summary>Without notices there is nothing to choose.</summary>
    public void ShowPrivacyPolicySettings() { }

    private IEnumerator<Wait?> Boot()
    {
        yield return null;
        EventDispatcher.DispatchEvent(ComplianceServiceConsts.BOOT_COMPLETE, new Dictionary<string, object?>
        {
            ["compliance-boot-complete-payload-consent-status"] = persistency.GetInt("data_policy_consent_status", 0),
            ["sdk_version"] = ComplianceServiceConsts.SDK_VERSION,
        });
    }
}
