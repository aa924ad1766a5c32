using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tarrowind.Engine.Platform;

/// <summary>The player's files. <see cref="Write"/> replaces a file whole or not at all, even if the power fails.</summary>
public sealed class DataFolder(string path)
{
    private const int LongestHoldMilliseconds = 1000, RetryMilliseconds = 50;

    private readonly Queue<(Task Work, Action Reply)> background = [];
    private Task last = Task.CompletedTask;

    public string Path { get; } = System.IO.Path.GetFullPath(path);

    /// <summary>Identifies this folder in names elsewhere, such as those of the desktop's timers.</summary>
    public string Mark => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path)))[..8];

    /// <summary>The program's folder, where the system keeps this player's files.</summary>
    public static DataFolder For(string program)
    {
        var home = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        return home == ""
            ? throw new StartException("There is no home folder for the player's files. Give one with --data FOLDER.")
            : new DataFolder(System.IO.Path.Combine(home, program));
    }

    /// <summary>A new folder that is deleted when the program ends.</summary>
    public static DataFolder Temporary()
    {
        var folder = new DataFolder(System.IO.Path.Combine(System.IO.Path.GetTempPath(), System.IO.Path.GetRandomFileName()));
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            try
            {
                if (Directory.Exists(folder.Path))
                    Directory.Delete(folder.Path, recursive: true);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Windows does not delete open files. They stay.
            }
        };
        return folder;
    }

    /// <summary>
    /// Replaces a file with another in one step. Some systems refuse that while a virus scanner or a backup reads one of them,
    /// mostly for an instant, so it is retried for about a second.
    /// </summary>
    /// <exception cref="IOException">The system refuses for longer. Both files are as they were.</exception>
    /// <exception cref="UnauthorizedAccessException">The system refuses for longer. Both files are as they were.</exception>
    public static void Replace(string file, string by)
    {
        for (var waited = 0; ; waited += RetryMilliseconds)
            try
            {
                File.Move(by, file, overwrite: true);
                return;
            }
            catch (Exception error) when (
                error is IOException or UnauthorizedAccessException && waited < LongestHoldMilliseconds)
            {
#pragma warning disable RS0030 // Even on the main loop: a short halt is better than a lost file.
                Thread.Sleep(RetryMilliseconds);
#pragma warning restore RS0030
            }
    }

    /// <summary>Keeps a second game out until the result is disposed, as the two would overwrite each other's saves.</summary>
    /// <exception cref="StartException">Another game holds the folder, or it cannot be written.</exception>
    public IDisposable Lock()
    {
        try
        {
            Directory.CreateDirectory(Path);
            return new FileStream(FileOf("in-use"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartException(
                $"The game is already running, or cannot write into {Path}. Another folder can be given with --data FOLDER.");
        }
    }

    /// <returns>Null when there is no such file.</returns>
    /// <exception cref="IOException">The file exists, but cannot be read now.</exception>
    public byte[]? Read(string name)
    {
        try
        {
            return File.ReadAllBytes(FileOf(name));
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        catch (UnauthorizedAccessException error)
        {
            throw new IOException(error.Message, error);
        }
    }

    /// <summary>Reads a file that the game can start without.</summary>
    /// <returns>Null when there is no such file, or it cannot be read now.</returns>
    public byte[]? TryRead(string name)
    {
        try
        {
            return Read(name);
        }
        catch (IOException error)
        {
            Log.Error($"{name} cannot be read: {error.Message}");
            return null;
        }
    }

    /// <returns>Null when the file is missing or damaged, or cannot be read now.</returns>
    public T? ReadJson<T>(string name) where T : class => ParseJson<T>(name, TryRead(name));

    /// <summary>Parses the content of a file. If it is damaged, the file is set aside as <c>NAME.damaged</c>.</summary>
    public T? ParseJson<T>(string name, byte[]? content) where T : class
    {
        try
        {
            return content == null ? null : (T?)JsonSerializer.Deserialize(content, typeof(T), DataJson.Default);
        }
        catch (JsonException error)
        {
            Log.Error($"{name} is damaged and is kept as {name}.damaged: {error.Message}");
            if (Write($"{name}.damaged", content))
                Delete(name);
            return null;
        }
    }

    /// <returns>False when the disk refuses, for instance because it is full. The file then keeps its old content.</returns>
    public bool Write(string name, ReadOnlySpan<byte> content)
    {
        var file = FileOf(name);
        var next = file + ".new";
        try
        {
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(file)!);
            using (var stream = File.Create(next))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }

            Replace(file, by: next);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{name} cannot be written: {error.Message}");
            return false;
        }
    }

    public bool WriteJson<T>(string name, T value) =>
        Write(name, JsonSerializer.SerializeToUtf8Bytes(value, typeof(T), DataJson.Default));

    /// <returns>False when the disk refuses, for instance because another program holds the file.</returns>
    public bool Delete(string name)
    {
        try
        {
            File.Delete(FileOf(name));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{name} cannot be deleted: {error.Message}");
            return false;
        }
    }

    /// <summary>Files in a subfolder, named relative to this folder.</summary>
    public IEnumerable<string> List(string folder, string pattern = "*") =>
        (Directory.Exists(FileOf(folder)) ? Directory.GetFiles(FileOf(folder), pattern) : [])
            .Select(file => System.IO.Path.GetRelativePath(Path, file)).Order(StringComparer.Ordinal);

    /// <summary>
    /// Runs work on another thread, so that it does not hold up a frame. One piece runs after another, so the last write wins.
    /// The task completes in a later frame. The program does not end before all work is done.
    /// </summary>
    public Task<T> InBackground<T>(Func<T> work)
    {
        var reply = new TaskCompletionSource<T>();
        var done = last.ContinueWith(_ => work(), TaskScheduler.Default);
        last = done;
        background.Enqueue((done, () => reply.SetFromTask(done)));
        return reply.Task;
    }

    public Task InBackground(Action work) => InBackground(() =>
    {
        work();
        return true;
    });

    /// <summary>Completes the tasks of finished background work, in order.</summary>
    internal void Update()
    {
        while (background.TryPeek(out var first) && first.Work.IsCompleted)
            background.Dequeue().Reply();
    }

    /// <summary>Blocks until all background work is done, including any that it leads to.</summary>
    internal void Finish()
    {
        while (background.TryPeek(out var first))
        {
            ((IAsyncResult)first.Work).AsyncWaitHandle.WaitOne();
            Update();
        }
    }

    private string FileOf(string name) => System.IO.Path.Combine(Path, name);
}

/// <summary>
/// The types that the data folder stores as JSON. Their serialisers are generated, as reflection would delay the first picture.
/// </summary>
[JsonSourceGenerationOptions(
    WriteIndented = true, GenerationMode = JsonSourceGenerationMode.Metadata,
    RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(Dictionary<string, object>))]
[JsonSerializable(typeof(double))]
[JsonSerializable(typeof(string))]
[JsonSerializable(typeof(List<ScheduledNotification>))]
[JsonSerializable(typeof(SavedGame))]
[JsonSerializable(typeof(Till))]
internal sealed partial class DataJson : JsonSerializerContext;
