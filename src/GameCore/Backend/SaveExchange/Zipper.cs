using System.IO.Compression;

namespace Tarrowind.GameCore.Features.SaveExchange.Utils;

/// <summary>Packs bytes into a zip archive with a single entry, and unpacks them again.</summary>
/// <param name="fileName">The name of the entry.</param>
public sealed class Zipper(string fileName)
{
    /// <summary>Limit for received archives and for what they unpack to: far more than a save needs.</summary>
    public const int MostBytes = 8 << 20;

    /// <returns>Null when the archive cannot be written.</returns>
    public byte[]? Zip(byte[] data, long unixTime)
    {
        try
        {
            using var bytes = new MemoryStream();
            using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
            {
                var entry = archive.CreateEntry(fileName, CompressionLevel.Fastest);
                entry.LastWriteTime = DateTimeOffset.FromUnixTimeSeconds(unixTime);
                using var content = entry.Open();
                content.Write(data);
            }

            return bytes.ToArray();
        }
        catch (ArgumentOutOfRangeException error)
        {
            // The format knows only the years from 1980 to 2107.
            Logger.Exception(error);
            return null;
        }
    }

    /// <returns>Null if this isn't an archive, or if its entry is missing or too large.</returns>
    public byte[]? Unzip(byte[] data)
    {
        try
        {
            using var archive = new ZipArchive(new MemoryStream(data));
            if (archive.GetEntry(fileName) is not { Length: >= 0 and <= MostBytes } entry)
                return null;
            var bytes = new byte[entry.Length];
            using var content = entry.Open();
            content.ReadExactly(bytes);
            return bytes;
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            return null;
        }
    }
}
