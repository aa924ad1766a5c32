namespace Tarrowind.Bulwarth.World;

/// <summary>What victories unlock. An announcement is identified by its index in the configuration's list.</summary>
public sealed class Announcements(GameConfiguration config, IBattleSaveState battles, ArtifactState artifacts)
{
    private const int OfArtifacts = 5;

    private int[] Waves => config.data.announcements;

    /// <summary>Announcements unlocked by the last victory; empty if the next castle was already open before it.</summary>
    public int[] Earned => battles.CastleWave > config.WavesOf(battles.Castle) ? [] : Of(battles.Level);

    /// <summary>Announcements of the next wave that has any.</summary>
    public int[] Coming => Next is { } next ? Of(Waves[next]) : [];

    /// <summary>
    /// The announcement shown in the town: the next one, or null after the last. Once artifacts are unlocked, it's the one for
    /// artifacts until the player has one.
    /// </summary>
    public int? Goal => Next != null && LacksFirstArtifact ? OfArtifacts : Next;

    /// <summary>Whether the goal is the player's first artifact. It comes from the wheel, not from a victory.</summary>
    public bool IsGoalOnWheel => Goal != Next;

    private bool LacksFirstArtifact => Waves.Length > OfArtifacts
        && battles.Wave >= config.data.artifactsUnlockLevel && artifacts.AvailableArtifacts.Count == 0;

    private int? Next
    {
        get
        {
            for (var i = 0; i < Waves.Length; i++)
                if (Waves[i] > battles.Level)
                    return i;
            return null;
        }
    }

    /// <summary>How near the announcement is, from 0 when its castle opens to 1 when its wave is won.</summary>
    public float Progress(int announcement)
    {
        var first = 0;
        var last = Waves[announcement];
        for (var castle = 1; config.WavesOf(castle) < last - first; castle++)
            first += config.WavesOf(castle);
        return Math.Clamp((float)(battles.Level - first) / (last - first), 0, 1);
    }

    private int[] Of(int wave) => [.. Enumerable.Range(0, Waves.Length).Where(place => Waves[place] == wave)];
}
