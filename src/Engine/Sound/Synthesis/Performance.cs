using System.Runtime.CompilerServices;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>Renders a score step by step, as fast as the caller asks for it.</summary>
internal sealed class Performance(Score score, float volume, bool loops, int start = 0)
{
    private const float Inaudible = 0.0005f;

    /// <summary>The longest silence, in blocks, after which an echo may still come.</summary>
    private const int LastEchoBlocks = (int)(0.1f * Samples.Rate / Samples.Block);

    private readonly List<SoundingNote> sounding = [];
    private readonly Reverb reverb = new();
    private readonly float[] left = new float[Samples.Block], right = new float[Samples.Block], toRoom = new float[Samples.Block];
    private int block = start, next = score.Notes.TakeWhile(note => note.Block < start).Count(), silentBlocks;
    private float middleLeft, middleRight;

    /// <summary>The last note and its echo have died away.</summary>
    public bool IsOver => silentBlocks > LastEchoBlocks;

    /// <summary>The block from which to continue the piece another time.</summary>
    public int NextSection => score.SectionAfter(block);

    /// <summary>Fills the buffer with the next samples, left and right in turn. It must hold whole blocks.</summary>
    public void Play(Span<float> samples)
    {
        for (; samples.Length > 0; samples = samples[(Samples.Block * 2)..])
            PlayBlock(samples);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void PlayBlock(Span<float> samples)
    {
        for (; next < score.Notes.Count && score.Notes[next].Block <= block; next++)
            Free().Begin(score.Notes[next]);
        block++;
        if (loops && block == score.Blocks)
        {
            block = 0;
            next = 0;
        }

        left.AsSpan().Clear();
        right.AsSpan().Clear();
        toRoom.AsSpan().Clear();
        var isPlaying = next < score.Notes.Count;
        for (var i = 0; i < sounding.Count; i++)
        {
            if (sounding[i].IsOver)
                continue;
            sounding[i].Play(left, right, toRoom);
            isPlaying = true;
        }

        reverb.Play(toRoom, left, right);
        isPlaying |= left.AsSpan().ContainsAnyExceptInRange(-Inaudible, Inaudible);
        silentBlocks = isPlaying ? 0 : silentBlocks + 1;
        for (var i = 0; i < Samples.Block; i++)
        {
            samples[i * 2] = Finish(left[i], ref middleLeft);
            samples[i * 2 + 1] = Finish(right[i], ref middleRight);
        }
    }

    private SoundingNote Free()
    {
        for (var i = 0; i < sounding.Count; i++)
            if (sounding[i].IsOver)
                return sounding[i];
        sounding.Add(new SoundingNote());
        return sounding[^1];
    }

    /// <summary>Takes out any constant offset, and rounds off peaks that would be clipped.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private float Finish(float sample, ref float middle)
    {
        middle += (sample - middle) * 0.002f;
        return Limiter.Soften((sample - middle) * volume);
    }
}
