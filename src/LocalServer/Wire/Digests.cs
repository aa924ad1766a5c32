using System.Security.Cryptography;

namespace Tarrowind.LocalServer.Wire;

/// <summary>Creates and compares signatures and check values. Clients expect MD5.</summary>
internal static class Digests
{
    public static string Md5(string text) => Md5(Encoding.UTF8.GetBytes(text));

    public static string Md5(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    public static string RandomKey(int length) => RandomNumberGenerator.GetHexString(length, lowercase: true);

    /// <summary>Compares two digests. Takes equally long wherever they differ, so that timing reveals nothing.</summary>
    public static bool AreEqual(string left, string right) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(left), Encoding.UTF8.GetBytes(right));
}
