namespace Tarrowind.GameCore.Services;

/// <summary>Vibrates the device, if it can and the player has not switched that off.</summary>
public sealed class VibrationFeature(PlatformServices platform)
    : Feature(FeatureDependencyType.Vibration, "Vibration Feature"), ICoreSaveable
{
    private const string EnableKey = "enbl";

    public bool Enable { get; set; }

    /// <summary>Whether the device can vibrate.</summary>
    public bool IsPossible => platform.Vibrator.IsThere;

    public string SaveKey => "vbr";

    /// <param name="pattern">Alternating milliseconds of rest and vibration, rest first.</param>
    /// <param name="repeat">Index in the pattern to repeat from; -1 to play it once.</param>
    public void Vibrate(ReadOnlySpan<long> pattern, int repeat)
    {
        if (Enable && IsPossible)
            platform.Vibrator.Vibrate(pattern, repeat);
    }

    public void Vibrate(long milliseconds) => Vibrate([0, milliseconds], -1);

    /// <param name="time">Milliseconds.</param>
    public void SimpleVibrate(long time) => Vibrate(time);

    public void MediumVibrate() => Vibrate(30);

    public void FewVibrates() => Vibrate([0, 40, 60, 40, 60, 40], -1);

    public void Cancel()
    {
        if (Enable && IsPossible)
            platform.Vibrator.Stop();
    }

    /// <summary>Slightly longer than <see cref="MediumVibrate"/>, for great moments.</summary>
    public void HighVibrate() => SimpleVibrate(35);

    public JSONNode GenerateSaveData() => JSONNode.Of((EnableKey, Enable));

    public void PrepareFromSave(JSONNode saveData)
    {
        if (!saveData.IsAbsent())
            Enable = saveData[EnableKey].AsBool();
    }
}

public static class VibrationFeatureExtensions
{
    public static VibrationFeature Vibration(this IFeatureStorage storage) => storage.GetFeature<VibrationFeature>()!;
}
