using System.Text.Json.Serialization;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>How a note is made. Times are seconds, intervals semitones; filters are placed by their interval above the note.</summary>
public sealed record Instrument
{
    /// <summary>
    /// <c>sine</c>, <c>triangle</c>, <c>saw</c>, <c>square</c>, <c>noise</c> or <c>string</c>, or the strength of each overtone from
    /// the fundamental up: <c>1 0.5 0.2</c>.
    /// </summary>
    public string Wave { get; init; } = "sine";

    public float Volume { get; init; } = 1;

    /// <summary>From -1 on the left to 1 on the right.</summary>
    public float Place { get; init; }

    /// <summary>How much of it the walls of the room throw back.</summary>
    public float Room { get; init; }

    /// <summary>The note of a plain stroke, and the lowest one when it picks from chords.</summary>
    public string From { get; init; } = "C4";

    /// <summary>Until it is at its loudest.</summary>
    public float Attack { get; init; } = 0.004f;

    /// <summary>Until it has faded to what is sustained.</summary>
    public float Decay { get; init; } = 0.3f;

    /// <summary>The part of its loudness that a held note keeps.</summary>
    public float Sustain { get; init; }

    /// <summary>Until it is silent after its end.</summary>
    public float Release { get; init; } = 0.3f;

    /// <summary>Interval by which it sounds higher than it is written.</summary>
    public Curve? Bend { get; init; }

    /// <summary>Interval by which a held note trembles.</summary>
    public float Vibrato { get; init; }

    public Curve? LowPass { get; init; }

    public Curve? HighPass { get; init; }

    public Curve? BandPass { get; init; }

    /// <summary>From 0.5, broad, to 10 and more, where a filter rings like a glass.</summary>
    public float Sharpness { get; init; } = 0.7f;

    /// <summary>For bells: how many times faster than the note a second wave shakes it. Odd fractions sound like metal.</summary>
    public float Shaker { get; init; }

    /// <summary>How hard it shakes: 1 is a soft chime, 5 a gong.</summary>
    public Curve? Shake { get; init; }

    /// <summary>A string's sound from 0, felt, to 1, wire.</summary>
    public float Brightness { get; init; } = 0.5f;

    /// <summary>Plays every note along with it.</summary>
    public Instrument? With { get; init; }
}
