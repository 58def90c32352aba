namespace Quorvel.Framework.Analytics;

/// <summary>
/// Where the client's files are and how their lines are enciphered. Each installation has a key of its own, so its files
/// are of no use elsewhere.
/// </summary>
internal static class AnalyticsFiles
{
    /// <summary>Ends the name of a file that is being written.</summary>
    public const string Unfinished = ".tmp";

    public static string encryptionKey => Backend.Current.Secrets.Get(Secrets.Analytics + "key", 32, Secrets.Hexadecimal);

    public static byte[] encryptionIV => Crypter.fromHexString(Backend.Current.Secrets.Get(Secrets.Analytics + "vector", 32, Secrets.Hexadecimal));

    public static string DefaultSalt => Backend.Current.Secrets.Get(Secrets.Analytics + "salt");

    public static string PathOf(string fileName) => App.PersistentDataPath + "/" + fileName;

    public static Crypter CreateCipher() => new(encryptionKey, encryptionIV);
}
