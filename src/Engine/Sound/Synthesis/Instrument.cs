namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>How a note is made. Times are seconds, intervals semitones; a filter stands at an interval above the note.</summary>
internal sealed class Instrument
{
    /// <summary>
    /// <c>sine</c>, <c>triangle</c>, <c>saw</c>, <c>square</c>, <c>noise</c> or <c>string</c>, or the strength of each overtone,
    /// beginning with the note itself: <c>1 0.5 0.2</c>.
    /// </summary>
    public string Wave { get; set; } = "sine";

    public float Volume { get; set; } = 1;

    /// <summary>From -1 on the left to 1 on the right.</summary>
    public float Place { get; set; }

    /// <summary>How much of it goes into the echo of the room.</summary>
    public float Room { get; set; }

    /// <summary>The note of a plain stroke, and the lowest one when it picks from chords.</summary>
    public string From { get; set; } = "C4";

    /// <summary>Until it is at its loudest.</summary>
    public float Attack { get; set; } = 0.004f;

    /// <summary>Until it has faded to what is sustained.</summary>
    public float Decay { get; set; } = 0.3f;

    /// <summary>The part of its loudness that a held note keeps.</summary>
    public float Sustain { get; set; }

    /// <summary>Until it is silent after its end.</summary>
    public float Release { get; set; } = 0.3f;

    /// <summary>Interval by which it sounds higher than it is written.</summary>
    public Curve? Bend { get; set; }

    /// <summary>Interval by which a held note trembles.</summary>
    public float Vibrato { get; set; }

    public Curve? LowPass { get; set; }

    public Curve? HighPass { get; set; }

    /// <summary>0 keeps of a noise what is near the note, so that wind and cloth can be tuned.</summary>
    public Curve? BandPass { get; set; }

    /// <summary>From 0.5, broad, to 10 and more, where a filter rings like a glass.</summary>
    public float Sharpness { get; set; } = 0.7f;

    /// <summary>Frequency modulation, for bells: the modulator's pitch, as a multiple of the note's.</summary>
    public float Shaker { get; set; }

    /// <summary>The strength of the modulation: 1 is a soft chime, 5 a gong.</summary>
    public Curve? Shake { get; set; }

    /// <summary>A string's sound from 0, felt, to 1, wire.</summary>
    public float Brightness { get; set; } = 0.5f;

    /// <summary>Plays every note along with it.</summary>
    public Instrument? With { get; set; }
}
