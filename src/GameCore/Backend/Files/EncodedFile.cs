namespace Tarrowind.Vorn.Modules.Files;

/// <summary>Stores a file so that edits are noticed: a checksum of 32 characters, then the content as Base64.</summary>
internal static class EncodedFile
{
    private const int ChecksumLength = 32;

    public static string Encode(byte[] content, string salt)
    {
        var text = Convert.ToBase64String(content);
        return GetSaveMD5(text, salt) + text;
    }

    /// <returns>Null if the file was edited or damaged.</returns>
    public static byte[]? Decode(string file, string salt)
    {
        try
        {
            return file.Length >= ChecksumLength && file[..ChecksumLength] == GetSaveMD5(file[ChecksumLength..], salt)
                ? Convert.FromBase64String(file[ChecksumLength..])
                : null;
        }
        catch (FormatException)
        {
            return null;
        }
    }

    private static string GetSaveMD5(string text, string salt) => Security.GetMD5Hash(text + salt, Security.MD5Format.Upper);
}
