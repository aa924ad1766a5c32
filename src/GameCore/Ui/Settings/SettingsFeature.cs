using Tarrowind.Engine.Sound;

namespace Tarrowind.GameCore.Ui.Settings;

public enum UserSettingType
{
    None = 0,
    Sfx = 1,
    Music = 2,
    Vibration = 3,
}

/// <summary>The player's switches. They act at once and are kept in the save.</summary>
/// <param name="sound">All sound and music goes through it.</param>
public sealed class SettingsFeature(SoundPlayer sound)
    : Feature(FeatureDependencyType.Settings, "Settings Feature"), ICoreSaveable
{
    private const string SfxDataKey = "ssfx", MusicDataKey = "smsc", VibrationDataKey = "svibr";

    /// <summary>Keeps a switch of its own, which follows this one.</summary>
    private VibrationFeature vibration = null!;
    private SaveFeature saveFeature = null!;

    public event Block<bool>? OnSfxChanged;

    public event Block<bool>? OnMusicChanged;

    public event Block<bool>? OnVibrationChanged;

    /// <summary>Makes what the game adds to the page for developers.</summary>
    public Func<DevModeController>? DevModePanel { get; set; }

    public bool SfxEnabled => sound.EffectsOn;

    public bool MusicEnabled => sound.MusicOn;

    public bool VibrationEnabled { get; private set; }

    public string SaveKey => "snd";

    public bool GetUserSetting(UserSettingType type) => type switch
    {
        UserSettingType.Sfx => SfxEnabled,
        UserSettingType.Music => MusicEnabled,
        UserSettingType.Vibration => VibrationEnabled,
        _ => false,
    };

    /// <summary>Tells its listeners also when nothing changes.</summary>
    public void SetUserSetting(UserSettingType type, bool value)
    {
        switch (type)
        {
            case UserSettingType.Sfx:
                sound.EffectsOn = value;
                OnSfxChanged.SafeInvoke(value);
                break;
            case UserSettingType.Music:
                sound.MusicOn = value;
                OnMusicChanged.SafeInvoke(value);
                break;
            case UserSettingType.Vibration:
                VibrationEnabled = vibration.Enable = value;
                OnVibrationChanged.SafeInvoke(value);
                break;
        }

        saveFeature.TryToSave();
    }

    public JSONNode GenerateSaveData() => JSONNode.Of(
        (SfxDataKey, SfxEnabled), (MusicDataKey, MusicEnabled), (VibrationDataKey, VibrationEnabled));

    /// <summary>A switch that a save does not know is off.</summary>
    public void PrepareFromSave(JSONNode saveData)
    {
        if (saveData == null)
        {
            VibrationEnabled = vibration.Enable;
            return;
        }

        sound.EffectsOn = saveData[SfxDataKey].AsBool();
        sound.MusicOn = saveData[MusicDataKey].AsBool();
        VibrationEnabled = saveData[VibrationDataKey].AsBool();
    }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        (vibration, saveFeature) = (featureStorage.Vibration(), featureStorage.Save());
        return Ready;
    }
}

public static class SettingsFeatureExtensions
{
    public static SettingsFeature Settings(this IFeatureStorage storage) => storage.GetFeature<SettingsFeature>()!;
}
