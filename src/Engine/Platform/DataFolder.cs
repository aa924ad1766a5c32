using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tarrowind.Engine.Platform;

/// <summary>The player's files. Each is written whole or not at all, also when the power fails.</summary>
public sealed class DataFolder(string path)
{
    private const int LongestHoldMilliseconds = 1000, RetryMilliseconds = 50;

    private readonly Queue<(Task Work, Action Reply)> background = [];
    private Task last = Task.CompletedTask;

    public string Path { get; } = System.IO.Path.GetFullPath(path);

    /// <summary>Tells this folder from others in names outside of it, such as those of the desktop's timers.</summary>
    public string Mark => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path)))[..8];

    /// <summary>Where the system keeps what programs write for this player.</summary>
    public static DataFolder For(string program)
    {
        var home = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        return home == ""
            ? throw new StartException("There is no home folder for the player's files. Give one with --data FOLDER.")
            : new DataFolder(System.IO.Path.Combine(home, program));
    }

    /// <summary>A folder of its own that is gone when the program ends.</summary>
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
                // Windows deletes no file that is still open. It stays.
            }
        };
        return folder;
    }

    /// <summary>
    /// Moves a file to the place of another in one step. While a virus scanner or a backup reads one of them, some systems refuse
    /// that, mostly for an instant: it is tried for about a second.
    /// </summary>
    /// <exception cref="IOException">The system refuses for longer. Both files are as they were.</exception>
    /// <exception cref="UnauthorizedAccessException">The same.</exception>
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
#pragma warning disable RS0030 // Also on the main loop: a short halt is better than a lost file.
                Thread.Sleep(RetryMilliseconds);
#pragma warning restore RS0030
            }
    }

    /// <summary>Keeps a second game out until the result is disposed: they would overwrite each other's saves.</summary>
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
    /// <exception cref="IOException">It is there, but cannot be read now.</exception>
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

    /// <summary>For files that the game can start without.</summary>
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

    /// <returns>Null when there is no such file, or it cannot be read now or understood.</returns>
    public T? ReadJson<T>(string name) where T : class => ParseJson<T>(name, TryRead(name));

    /// <summary>A file whose content cannot be understood is set aside.</summary>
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

    /// <returns>False when the disk refuses, for instance because it is full. The last content is still there then.</returns>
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

    public void Delete(string name) => File.Delete(FileOf(name));

    /// <summary>Names of the files in a folder below this one.</summary>
    public IEnumerable<string> List(string folder, string pattern = "*") =>
        (Directory.Exists(FileOf(folder)) ? Directory.GetFiles(FileOf(folder), pattern) : [])
            .Select(file => System.IO.Path.GetRelativePath(Path, file)).Order(StringComparer.Ordinal);

    /// <summary>
    /// Does on another thread what would hold up a frame, one piece of work after another: what is written last stays. The reply
    /// comes with a later frame. The program does not end before all of it is done.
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

    /// <summary>Waits for all the work, and for what follows from it.</summary>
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
/// Every type that is kept as JSON. The compiler writes the code for them, as reflection would delay the first picture.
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
