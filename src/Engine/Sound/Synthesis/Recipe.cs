using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>
/// A sound or a piece of music, as written in its file. Each track names an instrument and what it plays, in the notation of
/// <see cref="Score"/>.
/// </summary>
/// <remarks>The properties need setters: the generated JSON reader loses the defaults of init-only ones.</remarks>
internal sealed class Recipe
{
    /// <summary>Seconds that a bar lasts.</summary>
    public required float Bar { get; set; }

    /// <summary>Beats in a bar. The first is a little louder, notes between beats are softer. 0: all are equal.</summary>
    public int Beats { get; set; }

    /// <summary>How loud the sound is compared with others: effects are evened out, then multiplied by this.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Each play is up to this many semitones higher or lower, so that a volley doesn't rattle like a machine.</summary>
    public float Variation { get; set; }

    /// <summary>Seconds until the sound may begin again: closer together, two would be one to the ear.</summary>
    public float Gap { get; set; } = 0.07f;

    /// <summary>How many copies of the sound may play at a time. A further one replaces the oldest.</summary>
    public int Most { get; set; } = 4;

    /// <summary>Goes on until it is stopped.</summary>
    public bool Loops { get; set; }

    /// <summary>Whether music is softer while this sound plays.</summary>
    public bool IsJingle { get; set; }

    /// <summary>Instruments of this recipe alone; the others come from the folder <c>instruments</c>.</summary>
    public Dictionary<string, Instrument> Instruments { get; set; } = [];

    /// <summary>Played in every section.</summary>
    public Dictionary<string, string> Tracks { get; set; } = [];

    /// <summary>Groups of tracks that play only in the sections that name them.</summary>
    public Dictionary<string, Dictionary<string, string>> Parts { get; set; } = [];

    /// <summary>
    /// The sections, one after the other, each with the names of its parts. Another instrument may take over a part:
    /// <c>["walk", "walk + tune", "walk + tune by harp"]</c>.
    /// </summary>
    public string[] Order { get; set; } = [""];
}

[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, GenerationMode = JsonSourceGenerationMode.Metadata,
    ReadCommentHandling = JsonCommentHandling.Skip, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
[JsonSerializable(typeof(Recipe))]
[JsonSerializable(typeof(Instrument))]
internal sealed partial class RecipeJson : JsonSerializerContext;
