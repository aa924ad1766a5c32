using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>A recipe, ready to play. Loops are rendered while they play, so they have no seam; other sounds in advance.</summary>
internal sealed class Piece
{
    /// <summary>The longest recording, whatever its recipe says.</summary>
    private const int MostSeconds = 20;

    private readonly Score score;

    public Piece(Recipe recipe, Func<string, Instrument?> findInstrument)
    {
        Recipe = recipe;
        score = new Score(recipe, findInstrument);
        if (!recipe.Loops)
            Recording = Render();
    }

    public Recipe Recipe { get; }

    /// <summary>The samples, left and right in turn; null for a loop. 16 bits, as all recordings stay in memory.</summary>
    public short[]? Recording { get; }

    public float Seconds => Recording == null ? float.PositiveInfinity : Recording.Length / 2f / Samples.Rate;

    /// <param name="start">The first block of samples to play.</param>
    public Performance Perform(int start) => new(score, Recipe.Volume, loops: true, start);

    private unsafe short[] Render()
    {
        const int Stretch = Samples.Block * 2 * 32, Room = MostSeconds * 2 * Samples.Rate + Stretch;
        // Not an array: only the part that is written costs memory, and the garbage collector gets no large object.
        var memory = NativeMemory.Alloc(Room, sizeof(float));
        try
        {
            var recording = new Span<float>(memory, Room);
            var performance = new Performance(score, 1, loops: false);
            var length = 0;
            for (; !performance.IsOver && length + Stretch < Room; length += Stretch)
                performance.Play(recording.Slice(length, Stretch));

            var samples = Loudness.WithoutTail(recording[..length]);
            Loudness.Even(samples, Recipe.Volume);
            return Samples.Pack(samples);
        }
        finally
        {
            NativeMemory.Free(memory);
        }
    }
}
