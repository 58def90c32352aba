namespace Quorvel.Framework;

/// <summary>Signs in with the accounts of the stand-in's social network.</summary>
public sealed class LocalAppleSignInSdk(AccountChooser chooser) : IAppleSignInSdk
{
    private readonly StandInBackend standIn = Backend.Current.StandIn;
    private readonly ConcurrentQueue<Action> answers = new();

    public event Action? CredentialsRevoked;

    public bool IsSupported => true;

    private StandInSocial Network => standIn.Get<StandInSocial>();

    public void QuickLogin(Action<AppleCredential> success, Action<AppleErrorCode> failure) => answers.Enqueue(() =>
    {
        if (Network.Accounts.FirstOrDefault(account => account.Id == Network.AppleUser) is { } account)
            success(new AppleCredential(account.Id, ["", "", "", "", ""], null));
        else
            failure(AppleErrorCode.NotHandled);
    });

    public void LoginWithAppleId(Action<AppleCredential> success, Action<AppleErrorCode> failure) => answers.Enqueue(() =>
        chooser([.. Network.Accounts.Select(static account => account.Name)], index =>
        {
            if (index is not { } chosen)
            {
                failure(AppleErrorCode.Canceled);
                return;
            }
            var account = Network.Accounts[chosen];
            Remember(account.Id);
            var names = account.Name.Split(' ', 2);
            success(new AppleCredential(account.Id, ["", names[0], "", names.ElementAtOrDefault(1) ?? "", ""], account.Email));
        }));

    public void GetCredentialState(string userId, Action<CredentialState> success, Action<AppleErrorCode> failure) =>
        answers.Enqueue(() => success(userId == Network.AppleUser ? CredentialState.Authorized : CredentialState.Revoked));

    public void Deliver()
    {
        for (var count = answers.Count; count > 0; count--)
            answers.Dequeue()();
    }

    /// <summary>As when the player takes their permission back in the system's settings.</summary>
    public void Revoke() => answers.Enqueue(() =>
    {
        Remember(null);
        CredentialsRevoked?.Invoke();
    });

    private void Remember(string? user)
    {
        Network.AppleUser = user;
        standIn.Save();
    }
}
