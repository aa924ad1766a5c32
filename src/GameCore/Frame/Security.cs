using System.Security.Cryptography;
using System.Text;

namespace Tarrowind.Utils;

/// <summary>
/// What requests to servers are signed with: <c>key</c> is the lower-case digest of a random key, the request's own words and a
/// secret; the random key goes along as <c>rand_key</c>.
/// </summary>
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

    /// <summary>The check value of a file. It names its random key, and nothing of the secret.</summary>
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

    /// <summary>Capital letters count.</summary>
    public static bool EqualHashes(string? firstHash, string? secondHash) => firstHash == secondHash;

    public static string ToBase64(string input) => Convert.ToBase64String(Encoding.UTF8.GetBytes(input));

    /// <exception cref="FormatException">The text is no Base64.</exception>
    public static string FromBase64(string input) => Encoding.UTF8.GetString(Convert.FromBase64String(input));

    public static string GetRandKey() => RandomNumberGenerator.GetHexString(RandKeyLength, lowercase: true);
}
