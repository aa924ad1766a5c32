using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>
/// A sound or a piece of music as its file tells it. Tracks name an instrument each and say what it plays, in the words of
/// <see cref="Score"/>.
/// </summary>
/// <remarks>Setters, because the generated reader forgets the default of a property that can only be initialised.</remarks>
internal sealed class Recipe
{
    /// <summary>Seconds that a bar lasts.</summary>
    public required float Bar { get; set; }

    /// <summary>Beats in a bar. The first is a little louder, what falls between them softer. 0: all are equal.</summary>
    public int Beats { get; set; }

    /// <summary>How loud it is beside others: effects are rendered equally loud, then multiplied by this.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Semitones up or down by which repeated plays differ, so that a volley does not rattle like a machine.</summary>
    public float Variation { get; set; }

    /// <summary>Seconds until it may begin again: what comes closer together is one sound to the ear.</summary>
    public float Gap { get; set; } = 0.07f;

    /// <summary>So many are heard at a time. A further one takes the place of the oldest.</summary>
    public int Most { get; set; } = 4;

    /// <summary>Goes on until it is stopped.</summary>
    public bool Loops { get; set; }

    /// <summary>Music is softer while it plays.</summary>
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
