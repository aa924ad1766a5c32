namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>How notes sound. Times are in seconds, intervals in semitones. Filters are set by intervals above the note.</summary>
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

    /// <summary>How much of the sound goes into the reverb.</summary>
    public float Room { get; set; }

    /// <summary>The note of a plain stroke, and the lowest one for notes picked from chords.</summary>
    public string From { get; set; } = "C4";

    /// <summary>Time to reach full loudness.</summary>
    public float Attack { get; set; } = 0.004f;

    /// <summary>Time to fall to the sustain level.</summary>
    public float Decay { get; set; } = 0.3f;

    /// <summary>The level at which a held note stays, as a fraction of full loudness.</summary>
    public float Sustain { get; set; }

    /// <summary>Time to fade out after the note has ended.</summary>
    public float Release { get; set; } = 0.3f;

    /// <summary>Interval by which notes sound higher than written.</summary>
    public Curve? Bend { get; set; }

    /// <summary>Interval by which a held note's pitch swings up and down.</summary>
    public float Vibrato { get; set; }

    public Curve? LowPass { get; set; }

    public Curve? HighPass { get; set; }

    /// <summary>Keeps only frequencies near this interval above the note. At 0 it tunes noise, for wind and cloth.</summary>
    public Curve? BandPass { get; set; }

    /// <summary>How narrow the filters are: 0.5 is broad, and from 10 on they ring like a glass.</summary>
    public float Sharpness { get; set; } = 0.7f;

    /// <summary>Frequency modulation, for bells: the modulator's pitch, as a multiple of the note's.</summary>
    public float Shaker { get; set; }

    /// <summary>The strength of the frequency modulation: 1 is a soft chime, 5 a gong.</summary>
    public Curve? Shake { get; set; }

    /// <summary>A string's tone: 0 is dull, 1 is bright.</summary>
    public float Brightness { get; set; } = 0.5f;

    /// <summary>A second instrument that plays the same notes.</summary>
    public Instrument? With { get; set; }
}
