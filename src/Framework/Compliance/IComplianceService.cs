namespace Quorvel.Framework;

/// <summary>Privacy: the game goes on only after this service has raised "compliance-boot-complete".</summary>
public interface IComplianceService : IService
{
    /// <summary>Lets the player look at earlier choices and change them.</summary>
    void ShowPrivacyPolicySettings();

    void OverrideRollbackTimeScaleValue(float i_rollbackValue);

    /// <summary>DENY is the opt-out of the sale of data.</summary>
    ConsentStatus GetCCPAConsentStatus();

    ConsentStatus GetGDPRConsentStatus();

    /// <summary>The player's country asks for consent.</summary>
    bool IsGDPRApplies();

    bool IsCCPADenied();

    bool IsAnyComplianceApplies();

    /// <summary>The answer that counts for this player.</summary>
    ConsentStatus GetCurrentComplianceConsentStatus();
}
