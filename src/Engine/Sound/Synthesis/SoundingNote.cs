/*
 * Turns one note into sound, a block at a time. Begin clears what the last note left behind and
 * chooses the source: a wavetable, a plucked string or noise. Play fills the samples from it,
 * filters them in place and mixes them into the outputs under a loudness ramp. Time, phases,
 * filters and level carry over from block to block, so Begin must come before Play.
 */
using System.Runtime.CompilerServices;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>A note while it sounds. The object is then reused for another note.</summary>
internal sealed class SoundingNote
{
    private const float VibratoSpeed = 5.4f, VibratoDelay = 0.25f;

    private readonly float[] samples = new float[Samples.Block];
    private readonly PluckedString plucked = new();
    private Note note;
    private Instrument instrument = null!;
    private float[]? wave;
    private Filter low, high, band;
    private uint phase, shakerPhase, random;
    private float time, level;

    public bool IsOver { get; private set; } = true;

    public void Begin(in Note begun)
    {
        note = begun;
        instrument = begun.Tone.Instrument;
        IsOver = false;
        time = 0;
        level = 0;
        phase = 0;
        shakerPhase = 0;
        low = default;
        high = default;
        band = default;
        // The same note always gets the same noise, and its neighbours get others.
        random = (uint)(begun.Block * 31 + begun.Pitch) * 2654435761 | 1;
        wave = begun.Tone.IsNoise || begun.Tone.IsString ? null : begun.Tone.Wave(begun.Pitch);
        // Bend reads the instrument and the time, so both must be set by now. The string gets its
        // pitch only here: Play passes it none.
        if (begun.Tone.IsString)
            plucked.Pluck(Pitch.Hertz(begun.Pitch + Bend()), instrument.Decay, instrument.Brightness, ref random);
    }

    /// <summary>Adds the note's next block to both sides and to the reverb's input.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Play(Span<float> left, Span<float> right, Span<float> room)
    {
        var pitch = note.Pitch + Bend();
        if (wave != null)
            PlayWave(Pitch.Hertz(pitch));
        else if (note.Tone.IsString)
            plucked.Play(samples);
        else
            Filter.Noise(samples, ref random);

        if (instrument.LowPass is { } lowPass)
            low.Low(samples, Pitch.Hertz(pitch + lowPass.At(time)), instrument.Sharpness);
        if (instrument.HighPass is { } highPass)
            high.High(samples, Pitch.Hertz(pitch + highPass.At(time)), instrument.Sharpness);
        if (instrument.BandPass is { } bandPass)
            band.Band(samples, Pitch.Hertz(pitch + bandPass.At(time)), instrument.Sharpness);

        // Time moves on first, so that the next level is the one at the block's end. The ramp
        // towards it avoids a jump between blocks.
        time += Samples.BlockSeconds;
        var next = Level() * note.Loudness * instrument.Volume;
        var step = (next - level) / Samples.Block;
        // The squares of both factors add up to 1, which keeps the power equal at every place: 0
        // gives 0.71 on each side, -1 gives 1 and 0.
        var toLeft = MathF.Sqrt((1 - instrument.Place) / 2);
        var toRight = MathF.Sqrt((1 + instrument.Place) / 2);
        for (var i = 0; i < Samples.Block; i++)
        {
            level += step;
            var sample = samples[i] * level;
            left[i] += sample * toLeft;
            right[i] += sample * toRight;
            room[i] += sample * instrument.Room;
        }

        level = next;
        // An attack starts near zero too, so silence ends the note only after it.
        IsOver = next < 0.0003f && time > instrument.Attack;
    }

    private float Bend()
    {
        var bend = instrument.Bend?.At(time) ?? 0;
        var trembling = time - VibratoDelay;
        // The vibrato grows over a third of a second: nothing until 0.25 s, half at about 0.42 s,
        // all of it from 0.58 s.
        if (instrument.Vibrato > 0 && trembling > 0)
            bend += instrument.Vibrato * MathF.Min(trembling * 3, 1) * MathF.Sin(trembling * VibratoSpeed * MathF.Tau);
        return bend;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void PlayWave(float hertz)
    {
        // The top 11 bits of a phase pick one of 2048 samples, the lower 21 blend it with the
        // next. When the uint overflows, the wave starts again.
        const int FractionBits = 32 - Tone.WaveBits;
        const uint Fraction = (1u << FractionBits) - 1;
        const float PerRadian = 4294967296f / MathF.Tau;

        var table = wave!;
        var step = Step(hertz);
        var shakerStep = Step(hertz * instrument.Shaker);
        var shake = (instrument.Shake?.At(time) ?? 0) * PerRadian;
        for (var i = 0; i < samples.Length; i++)
        {
            var at = phase;
            if (shake != 0)
            {
                // By way of long, a negative shift wraps around and becomes a step backwards; a
                // direct cast to uint doesn't guarantee that.
                at += (uint)(long)(shake * MathF.Sin(shakerPhase / PerRadian));
                shakerPhase += shakerStep;
            }

            var index = at >> FractionBits;
            samples[i] = float.Lerp(table[index], table[index + 1], (at & Fraction) * (1f / (1u << FractionBits)));
            phase += step;
        }

        static uint Step(float hertz) => (uint)(hertz * (4294967296.0 / Samples.Rate));
    }

    /// <summary>How loud the note is at this moment, from 0 to 1.</summary>
    private float Level()
    {
        // A short note still finishes its attack: with 0.05 s and an attack of 0.1 s, the release
        // starts at 0.1 s, from the level reached there.
        var end = MathF.Max(note.Seconds, instrument.Attack);
        var held = Held(MathF.Min(time, end));
        return time <= end ? held : held * Loudness.Left(time - end, instrument.Release);
    }

    private float Held(float seconds)
    {
        // An attack of 0 never gets here, so nothing is divided by it.
        if (seconds < instrument.Attack)
        {
            var part = seconds / instrument.Attack;
            return part * part * (3 - 2 * part);
        }

        var left = Loudness.Left(seconds - instrument.Attack, instrument.Decay);
        // A string fades by itself: this only decides when it is over.
        if (note.Tone.IsString)
            return left > 0.001f ? 1 : 0;
        return float.Lerp(instrument.Sustain, 1, left);
    }
}
