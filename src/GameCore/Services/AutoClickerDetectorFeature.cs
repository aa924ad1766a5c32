using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Services;

public sealed record AutoClickerDetectorConfig : FeatureConfig
{
    /// <summary>Taps are checked in batches of this size.</summary>
    public int NumberOfCheckedClicks { get; init; } = 70;

    /// <summary>Taps within a square of this size count as the same position, in units of the screen.</summary>
    public float PositionErrorTapsInUnits { get; init; } = 10;

    /// <summary>A batch is suspicious if the same sequence of three positions, not all equal, occurs this often.</summary>
    public int NumberOfMatchesToTrigger { get; init; } = 4;

    /// <summary>Number of suspicious batches that lead to a report. They needn't be in a row.</summary>
    public int MinTriggers { get; init; } = 3;
}

/// <summary>Writes a crash report when taps repeat like a machine's. It changes nothing in the game.</summary>
public sealed class AutoClickerDetectorFeature(AutoClickerDetectorConfig config, Stage stage)
    : Feature(FeatureDependencyType.AutoClickerDetector, "AutoClickerDetector Feature")
{
    private readonly List<Vector2> taps = new(config.NumberOfCheckedClicks);
    private int triggersCount;

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        stage.Input.PrimaryReleased += OnReleased;
        return Ready;
    }

    private void OnReleased(Vector2 pixels)
    {
        taps.Add(pixels / stage.Screen.Step);
        if (taps.Count < config.NumberOfCheckedClicks)
            return;
        CheckIdenticalSegments();
        taps.Clear();
    }

    private void CheckIdenticalSegments()
    {
        var places = Places();
        var mostRepeats = places.Zip(places.Skip(1), places.Skip(2))
            .Where(static triplet => triplet.First != triplet.Second || triplet.Second != triplet.Third)
            .CountBy(static triplet => triplet).Select(static counted => counted.Value).DefaultIfEmpty(-1).Max();
        if (mostRepeats < config.NumberOfMatchesToTrigger || ++triggersCount < config.MinTriggers)
            return;
        triggersCount = 0;
        Logger.Exception("Autoclicker detected! Rogue found!");
    }

    /// <returns>For each tap, the index of its position. A position moves halfway towards each new tap on it.</returns>
    private List<int> Places()
    {
        List<Vector2> centres = [];
        List<int> places = [];
        var reach = config.PositionErrorTapsInUnits / 2;
        foreach (var tap in taps)
        {
            var place = centres.FindIndex(centre => MathF.Abs(tap.X - centre.X) < reach && MathF.Abs(tap.Y - centre.Y) < reach);
            places.Add(place < 0 ? centres.Count : place);
            if (place < 0)
                centres.Add(tap);
            else
                centres[place] = (centres[place] + tap) / 2;
        }

        return places;
    }
}
