namespace Tarrowind.Bulwarth.World;

/// <summary>What the next victories bring. An announcement is known by its place in the configuration's list, from 0.</summary>
public sealed class Announcements(GameConfiguration config, IBattleSaveState battles, ArtifactState artifacts)
{
    private const int OfArtifacts = 5;

    private int[] Waves => config.data.announcements;

    /// <summary>Those that the last victory has brought. In an old castle the level stays, and there are none.</summary>
    public int[] Earned => battles.CastleWave > config.WavesOf(battles.Castle) ? [] : Of(battles.Level);

    /// <summary>Those of the nearest wave ahead that brings any.</summary>
    public int[] Coming => Next is { } next ? Of(Waves[next]) : [];

    /// <summary>The one that the town points to: artifacts stay the goal until the player has one. Null after the last.</summary>
    public int? Goal => Next != null && LacksFirstArtifact ? OfArtifacts : Next;

    /// <summary>The goal's wave is won already; only the wheel can bring what is missing.</summary>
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

    /// <summary>The waves won in its castle as a part of those that it takes there, from 0 to 1.</summary>
    public float Progress(int announcement)
    {
        var (first, last) = (0, Waves[announcement]);
        for (var castle = 1; config.WavesOf(castle) < last - first; castle++)
            first += config.WavesOf(castle);
        return Math.Clamp((float)(battles.Level - first) / (last - first), 0, 1);
    }

    private int[] Of(int wave) => [.. Enumerable.Range(0, Waves.Length).Where(place => Waves[place] == wave)];
}
