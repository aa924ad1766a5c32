using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>A recipe, ready to be heard. What ends is rendered at once; what loops is played live, so it has no seam.</summary>
internal sealed class Piece
{
    /// <summary>No sound lasts longer, whatever its recipe says.</summary>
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

    /// <summary>Left and right in turn; null when it loops.</summary>
    public float[]? Recording { get; }

    public float Seconds => Recording == null ? float.PositiveInfinity : Recording.Length / 2f / Samples.Rate;

    public Performance Perform() => new(score, Recipe.Volume, loops: true);

    private float[] Render()
    {
        const int Stretch = Samples.Block * 2 * 32;
        var performance = new Performance(score, 1, loops: false);
        var recording = new List<float>((score.Blocks * Samples.Block + 2 * Samples.Rate) * 2);
        while (!performance.IsOver && recording.Count < MostSeconds * 2 * Samples.Rate)
        {
            CollectionsMarshal.SetCount(recording, recording.Count + Stretch);
            performance.Play(CollectionsMarshal.AsSpan(recording)[^Stretch..]);
        }

        var samples = Loudness.WithoutTail(CollectionsMarshal.AsSpan(recording)).ToArray();
        Loudness.Even(samples, Recipe.Volume);
        return samples;
    }
}
