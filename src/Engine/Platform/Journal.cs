using System.Text;

namespace Tarrowind.Engine.Platform;

/// <summary>
/// A file in the data folder that grows line by line, off the main loop. When full, it is renamed to end in ".old", and the
/// previous ".old" file is deleted. So the two never take much more than twice the limit.
/// </summary>
public sealed class Journal(DataFolder folder, string name, int limitBytes = 512 << 10)
{
    private readonly string file = Path.Combine(folder.Path, name);
    private bool hasFailed;

    public void Append(string line) => folder.InBackground(() => Write(line));

    private void Write(string line)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            if (new FileInfo(file) is { Exists: true } grown && grown.Length >= limitBytes)
                File.Move(file, file + ".old", overwrite: true);
            File.AppendAllBytes(file, Encoding.UTF8.GetBytes(line + "\n"));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Logged only once: a full disk would otherwise fill the log too.
            if (!hasFailed)
                Log.Error($"{name} cannot be written: {error.Message}");
            hasFailed = true;
        }
    }
}
