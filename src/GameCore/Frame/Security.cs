using System.Security.Cryptography;
using System.Text;

namespace Tarrowind.Utils;

/// <summary>Random keys and MD5 digests, which sign requests to servers and check downloaded files.</summary>
public static class Security
{
    public const int RandKeyLength = 6;

    public enum MD5Format
    {
        Standard = 0,
        Upper = 1,
        Lower = 2,
    }

    public static string GetMD5Hash(string input, MD5Format format) =>
        ToReadable(MD5.HashData(Encoding.UTF8.GetBytes(input)), format);

    /// <summary>Signs a file. Returns the random key, and a digest of the key, the secret and the file's content.</summary>
    public static string GetMD5Hash(string randKey, string secret, string fileName)
    {
        using var file = File.OpenRead(fileName);
        return GetMD5Hash(randKey, secret, file);
    }

    public static string GetMD5Hash(string randKey, string secret, Stream file)
    {
        var fileHash = ToReadable(MD5.HashData(file), MD5Format.Lower);
        return $"{randKey}-{GetMD5Hash(randKey + secret + fileHash, MD5Format.Lower)}";
    }

    public static string ToReadable(byte[] hash, MD5Format format) =>
        format == MD5Format.Lower ? Convert.ToHexStringLower(hash) : Convert.ToHexString(hash);

    /// <summary>Case-sensitive.</summary>
    public static bool EqualHashes(string? firstHash, string? secondHash) => firstHash == secondHash;

    public static string ToBase64(string input) => Convert.ToBase64String(Encoding.UTF8.GetBytes(input));

    /// <exception cref="FormatException">The text isn't Base64.</exception>
    public static string FromBase64(string input) => Encoding.UTF8.GetString(Convert.FromBase64String(input));

    public static string GetRandKey() => RandomNumberGenerator.GetHexString(RandKeyLength, lowercase: true);
}
