using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Tarrowind.Engine.Sound.Synthesis;

namespace Tarrowind.Engine.Sound;

/// <summary>
/// All sounds by name. A worker prepares them at the start; an effect that is needed earlier is prepared on demand.
/// </summary>
public sealed class SoundBank
{
    private const string Instruments = "instruments/";

    private readonly string folder;
    private readonly Problems problems;
    private readonly Dictionary<string, Lazy<Piece?>> pieces = [];
    private readonly Dictionary<string, Lazy<Instrument?>> instruments = [];
    private readonly HashSet<string> missing = [];
    private Task? loading;

    public SoundBank(string folder, Problems problems)
    {
        this.folder = folder;
        this.problems = problems;
        foreach (var file in Directory.Exists(folder) ? Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories) : [])
        {
            var name = Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/');
            if (name.StartsWith(Instruments))
                instruments[name[Instruments.Length..]] = new(() => Read(name, RecipeJson.Default.Instrument, read => read));
            else
                pieces[name] = new(() => Read(name, RecipeJson.Default.Recipe, recipe => new Piece(recipe, FindInstrument)));
        }
    }

    /// <summary>Everything that can be played, in the order of the names.</summary>
    public IEnumerable<SoundId> All => pieces.Keys.Order(StringComparer.Ordinal).Select(name => new SoundId(name));

    /// <summary>Whether it goes on until it is stopped, like music.</summary>
    public bool IsEndless(SoundId id) => Find(id) is { Recording: null };

    /// <summary>Prepares all sounds, at the first call only. Completes when all broken ones are reported.</summary>
    public Task Load() => loading ??= Task.Run(RenderAll);

    /// <summary>Null for a sound that is missing or broken: it is silent.</summary>
    internal Piece? Find(SoundId id)
    {
        if (pieces.TryGetValue(id.Name, out var piece))
            return piece.Value;
        if (missing.Add(id.Name))
            problems.Add(FileOf(id.Name), "there is no such sound");
        return null;
    }

    /// <summary>Like <see cref="Find"/>, but never waits: null while the sound is still loading.</summary>
    internal Piece? FindLoaded(SoundId id) =>
        pieces.TryGetValue(id.Name, out var piece) && !piece.IsValueCreated ? null : Find(id);

    /// <summary>Uses one thread, as the other cores have pictures to draw. Music, in a folder of its own, comes last.</summary>
    private void RenderAll()
    {
        foreach (var (_, piece) in pieces.OrderBy(piece => piece.Key.Contains('/')))
            _ = piece.Value;
    }

    private Instrument? FindInstrument(string name) => instruments.GetValueOrDefault(name)?.Value;

    private TResult? Read<T, TResult>(string name, JsonTypeInfo<T> type, Func<T, TResult> prepare) where TResult : class
    {
        try
        {
            using var file = File.OpenRead(Path.Combine(folder, name + ".json"));
            return prepare(JsonSerializer.Deserialize(file, type) ?? throw new FormatException("the file is empty"));
        }
        catch (Exception error) when (error is JsonException or FormatException or IOException)
        {
            // Cuts off the JSON path that the parser appends.
            problems.Add(FileOf(name), error is JsonException { LineNumber: { } line }
                ? $"line {line + 1}: {error.Message.Split(" Path: ")[0]}" : error.Message);
            return null;
        }
    }

    private static string FileOf(string name) => $"sounds/{name}.json";
}
