using System.Runtime.CompilerServices;
using System.Globalization;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>An instrument that is ready to play: checked, and with its wavetables.</summary>
internal sealed class Tone
{
    /// <summary>Samples of one wave, a power of two. A table has one more, equal to the first.</summary>
    public const int WaveBits = 11, WaveLength = 1 << WaveBits;

    private const float HighestOvertone = 15000;
    private const int Octaves = 11;

    private static readonly float[] sine =
        [.. Enumerable.Range(0, WaveLength).Select(i => MathF.Sin(i * MathF.Tau / WaveLength))];

    private readonly float[] overtones;
    private readonly float[]?[] waves = new float[Octaves][];

    public Tone(Instrument instrument)
    {
        Instrument = instrument;
        IsNoise = instrument.Wave == "noise";
        IsString = instrument.Wave == "string";
        if (!Pitch.TryParse(instrument.From, out var from))
            throw new FormatException($"\"{instrument.From}\" is no note");
        if (instrument.Decay <= 0 || instrument.Release <= 0 || instrument.Sharpness <= 0)
            throw new FormatException("decay, release and sharpness must be more than nothing");
        From = from;
        overtones = IsNoise || IsString ? [] : Overtones(instrument.Wave);
        With = instrument.With == null ? null : new Tone(instrument.With);
    }

    public Instrument Instrument { get; }

    public int From { get; }

    public Tone? With { get; }

    public bool IsNoise { get; }

    public bool IsString { get; }

    /// <summary>One wave, with the overtones that stay below <see cref="HighestOvertone"/> in this note's octave.</summary>
    public float[] Wave(int pitch)
    {
        // Two threads may build the same wave at once; it doesn't matter whose is kept.
        var octave = Math.Clamp(pitch / 12, 0, Octaves - 1);
        return waves[octave] ??= BuildWavetable(HighestOvertone / Pitch.Hertz(octave * 12 + 11));
    }

    private static float[] Overtones(string wave) => wave switch
    {
        "sine" => [1],
        "triangle" => [.. Enumerable.Range(1, 15).Select(n => n % 2 == 0 ? 0f : (n % 4 == 1 ? 1f : -1f) / (n * n))],
        "saw" => [.. Enumerable.Range(1, 60).Select(n => 1f / n)],
        "square" => [.. Enumerable.Range(1, 59).Select(n => n % 2 == 0 ? 0f : 1f / n)],
        _ => [.. wave.Split(' ').Select(part =>
            float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var strength)
                ? strength : throw new FormatException($"there is no wave \"{wave}\""))],
    };

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private float[] BuildWavetable(float highestOvertone)
    {
        var wave = new float[WaveLength + 1];
        var power = 0f;
        for (var n = 1; n <= overtones.Length && (n == 1 || n <= highestOvertone); n++)
        {
            power += overtones[n - 1] * overtones[n - 1];
            for (var i = 0; i < WaveLength; i++)
                wave[i] += overtones[n - 1] * sine[i * n & WaveLength - 1];
        }

        // All waves are equally strong, whatever their shape.
        var scale = MathF.Sqrt(0.5f / power);
        for (var i = 0; i < WaveLength; i++)
            wave[i] *= scale;
        wave[WaveLength] = wave[0];
        return wave;
    }
}
