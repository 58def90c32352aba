namespace Quorvel.Pinegrove;

/// <summary>Asks which of the invented accounts the player wants to sign in with.</summary>
internal static class AccountDialog
{
    public static void Show(IReadOnlyList<string> names, Action<int?> chosen) => PlainDialog.Show(
        "Sign in",
        "Who are you in the village's address book? Nobody outside this computer hears of it.",
        [.. names.Select((name, index) => (name, (Action?)(() => chosen(index)))), ("Cancel", () => chosen(null))]);
}
