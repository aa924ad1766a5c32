using System.Text;

namespace Tarrowind.Vorn.Modules.Files;

/// <summary>The downloaded files on the disk, a folder for each version. It keeps no state, so any thread may use it.</summary>
internal sealed class FilesFolder(string root, Configuration configuration)
{
    private const string Resources = "Resources";

    public void Clear() => Delete(root);

    public void Clear(FilesVersion version) => Delete(ResourceDirectory(version));

    /// <returns>Null if the version has no such file.</returns>
    public string? Find(FilesVersion version, string name) =>
        Unzipper.Below(ResourceDirectory(version), name) is { } path && File.Exists(path) ? path : null;

    /// <returns>Null if the file can't be read or its checksum is wrong.</returns>
    public string? ReadText(string path) => TextOf(Read(path));

    /// <returns>The original text; null if the file was edited, or if the encoding of files is switched off.</returns>
    public string? DecodeFile(string file) =>
        configuration.EncryptionFiles ? TextOf(EncodedFile.Decode(file, configuration.Salt)) : null;

    /// <summary>Whether every listed file is present and unchanged.</summary>
    public bool ValidateResources(FilesVersion version, JSONNode list)
    {
        if (!Directory.Exists(ResourceDirectory(version)))
            return false;
        foreach (var listed in list)
        {
            var name = listed["filename"].Text ?? "";
            var hash = listed["hash"].Text ?? "";
            LogMessage($"file: {name} | hash: {hash}");
            var found = Find(version, name) is { } path && Read(path) is { } content
                ? HashOf(new MemoryStream(content), hash)
                : null;
            if (Security.EqualHashes(hash, found))
            {
                LogMessage($"vorn: {hash} | file: {found} | is valid");
                continue;
            }

            // Helps to find out why the same files are downloaded at every start.
            GameCore.Logger.Log(nameof(FilesFolder), $"{name}: vorn: {hash} | file: {found} | is invalid");
            return false;
        }

        return true;
    }

    /// <summary>
    /// Unpacks into a new folder, then replaces the old one, so that a bad archive does no harm. Deletes the archive.
    /// </summary>
    /// <returns>Null on success.</returns>
    public Failure? Install(FilesVersion version, string archive, string hash)
    {
        var target = Path.Combine(root, version.FolderName);
        var next = target + ".new";
        LogMessage("Files module start processing received archive...");
        try
        {
            using var packed = File.OpenRead(archive);
            var found = HashOf(packed, hash);
            if (!Security.EqualHashes(hash, found))
            {
                GameCore.Logger.Log(nameof(FilesFolder), $"Different hashes:: server: {hash} | file: {found}");
                return FailCode.ProcessingArchive.Because("There is difference in hashes. Archive may be corrupted or changed.");
            }

            Delete(next);
            var resources = Directory.CreateDirectory(Path.Combine(next, Resources)).FullName;
            if (Unzipper.UnzipArchive(packed, next) is { } damage)
            {
                LogMessage($"Error unzipping archive: {damage.Message}");
                return damage;
            }

            LogMessage($"Archive unzipped: {archive}");
            if (configuration.EncryptionFiles && EncryptFiles(resources) is { } failure)
                return failure;
            Delete(target);
            Directory.Move(next, target);
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return FailCode.ProcessingArchive.Because(error.Message);
        }
        finally
        {
            Delete(next);
            Delete(archive);
        }
    }

    private static string? TextOf(byte[]? content) =>
        content != null ? Encoding.UTF8.GetString(content).TrimStart('\uFEFF') : null;

    /// <summary>Failures are only logged: at worst, leftovers make the next download fail, which is reported.</summary>
    private static void Delete(string path)
    {
        try
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
            else if (File.Exists(path))
                File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            GameCore.Logger.Warning(nameof(FilesFolder), error.Message);
        }
    }

    private string ResourceDirectory(FilesVersion version) => Path.Combine(root, version.FolderName, Resources);

    /// <param name="expected">The backend's hash. It starts with the random key that was used to compute it.</param>
    private string HashOf(Stream content, string expected) =>
        Security.GetMD5Hash(expected.Split('-')[0], configuration.SecretKey, content);

    /// <summary>Checks only the end of the path, as the player's data folder may be called anything.</summary>
    private bool IsEncoded(string path)
    {
        var name = Path.GetFileName(path);
        return configuration.EncryptionFiles && Path.GetFileName(Path.GetDirectoryName(path)) == Resources
            && !name.Contains(".meta") && configuration.EncryptionFilesExtensions.Any(name.Contains);
    }

    private Failure? EncryptFiles(string folder)
    {
        try
        {
            foreach (var path in Directory.GetFiles(folder).Where(IsEncoded))
                File.WriteAllText(path, EncodedFile.Encode(File.ReadAllBytes(path), configuration.Salt));
            LogMessage("Encrypt files finished");
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogMessage($"Encrypt files failed: {error.Message}");
            return Failure.Unknown;
        }
    }

    /// <summary>The bytes as they were in the archive.</summary>
    private byte[]? Read(string path)
    {
        try
        {
            return IsEncoded(path)
                ? EncodedFile.Decode(File.ReadAllText(path), configuration.Salt)
                : File.ReadAllBytes(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private void LogMessage(string message) => Logger.LogMessage(configuration.VerboseLogging, message);
}
