using System.Security.Cryptography;

namespace Tarrowind.LocalServer.Wire;

/// <summary>Signatures and check values. MD5 is what the clients speak.</summary>
internal static class Digests
{
    public static string Md5(string text) => Md5(Encoding.UTF8.GetBytes(text));

    public static string Md5(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    public static string RandomKey(int length) => RandomNumberGenerator.GetHexString(length, lowercase: true);

    /// <summary>Takes the same time wherever the first difference lies.</summary>
    public static bool AreEqual(string left, string right) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(left), Encoding.UTF8.GetBytes(right));
}
