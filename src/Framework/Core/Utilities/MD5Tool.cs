using System.Security.Cryptography;
using System.Text;

namespace Quorvel.Framework;

/// <summary>MD5 where stored formats and servers ask for it. It protects nothing.</summary>
public static class MD5Tool
{
    /// <summary>The hash of the text's UTF-8 bytes as 32 lower-case hexadecimal digits.</summary>
    public static string CalculateMD5Hash(string input) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(input)));
}
