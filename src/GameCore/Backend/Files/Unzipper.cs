using System.IO.Compression;
using System.IO.Hashing;

namespace Tarrowind.Vorn.Modules.Files;

/// <summary>Unpacks untrusted archives: they can neither write outside their folder nor fill the disk.</summary>
internal static class Unzipper
{
    /// <summary>Limit for an archive, and for its total content.</summary>
    public const int MaxBytes = 64 << 20;

    private const int MaxEntries = 1000;

    /// <returns>Null on success. After a failure the folder may hold some of the files.</returns>
    public static Failure? UnzipArchive(Stream archive, string destination)
    {
        try
        {
            using var zip = new ZipArchive(archive, ZipArchiveMode.Read, leaveOpen: true);
            if (IsTooLarge(zip))
                return FailCode.Unzipping.Because("The archive is too large.");
            // ExtractToDirectory isn't used: it restores file permissions, which may forbid encoding the files. Outside Windows,
            // it also treats "\" as part of a name.
            foreach (var entry in zip.Entries.Where(static entry => entry.Name != ""))
            {
                if (Below(destination, entry.FullName) is not { } target)
                    return FailCode.Unzipping.Because($"{entry.FullName} would lie outside of the archive's folder.");
                Directory.CreateDirectory(Path.GetDirectoryName(target)!);
                using var content = entry.Open();
                using var file = File.Create(target);
                content.CopyTo(file);
            }

            return null;
        }
        catch (Exception error)
            when (error is InvalidDataException or IOException or UnauthorizedAccessException or NotSupportedException)
        {
            return FailCode.Unzipping.Because(error.Message);
        }
    }

    /// <exception cref="InvalidDataException">The content doesn't match its checksum.</exception>
    public static byte[] Unpack(ZipArchiveEntry entry)
    {
        using var packed = entry.Open();
        using var content = new MemoryStream();
        packed.CopyTo(content);
        var bytes = content.ToArray();
        // ZipArchive doesn't compare the checksum.
        return Crc32.HashToUInt32(bytes) == entry.Crc32 ? bytes : throw new InvalidDataException($"{entry.FullName} is damaged.");
    }

    /// <summary>Checks only the declared sizes, as the reader never returns more of an entry than its declared size.</summary>
    public static bool IsTooLarge(ZipArchive zip) =>
        zip.Entries.Count > MaxEntries || zip.Entries.Sum(static entry => (double)(ulong)entry.Length) > MaxBytes
        || zip.Entries.Sum(static entry => (double)(ulong)entry.CompressedLength) > MaxBytes;

    /// <returns>The full path of a name inside a folder; null if it leads outside.</returns>
    public static string? Below(string folder, string name)
    {
        if (name.Contains('\0'))
            return null;
        var path = Path.GetFullPath(Path.Combine(folder, name.Replace('\\', '/')));
        return path.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? path : null;
    }
}
