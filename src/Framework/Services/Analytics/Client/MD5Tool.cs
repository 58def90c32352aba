using System.Security.Cryptography;
using System.Text;

namespace Quorvel.Framework.Analytics;

/// <summary>The hash of the store's signature, which is written in capitals and knows no letters outside ASCII.</summary>
public static class MD5Tool
{
    public static string CalculateMD5Hash(string input) => Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(input)));
}
