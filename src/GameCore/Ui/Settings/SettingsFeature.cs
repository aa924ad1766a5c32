using Tarrowind.Engine.Sound;

namespace Tarrowind.GameCore.Ui.Settings;

public enum UserSettingType
{
    None = 0,
    Sfx = 1,
    Music = 2,
    Vibration = 3,
}

/// <summary>The player's switches. They take effect at once and are kept in the save.</summary>
public sealed class SettingsFeature : Feature, ICoreSaveable
{
    private const string SfxDataKey = "ssfx", MusicDataKey = "smsc", VibrationDataKey = "svibr";

    private readonly SoundPlayer sound;
    private readonly Preferences preferences;

    /// <summary>Has a switch of its own, which must be set along with <see cref="VibrationEnabled"/>.</summary>
    private VibrationFeature vibration = null!;
    private SaveFeature saveFeature = null!;

    /// <param name="sound">All sound and music goes through it.</param>
    /// <param name="preferences">Loaded before the first sound plays, unlike the save.</param>
    public SettingsFeature(SoundPlayer sound, Preferences preferences) : base(FeatureDependencyType.Settings, "Settings Feature")
    {
        this.sound = sound;
        this.preferences = preferences;
        sound.EffectsOn = preferences.Int(SfxDataKey) != 0;
        sound.MusicOn = preferences.Int(MusicDataKey) != 0;
    }

    public event Block<bool>? OnSfxChanged;

    public event Block<bool>? OnMusicChanged;

    public event Block<bool>? OnVibrationChanged;

    /// <summary>Creates the panel that the game adds to the developers' page.</summary>
    public Func<DevModeController>? DevModePanel { get; set; }

    public bool SfxEnabled
    {
        get => sound.EffectsOn;
        private set => preferences.Set(SfxDataKey, (sound.EffectsOn = value) ? 1 : 0);
    }

    public bool MusicEnabled
    {
        get => sound.MusicOn;
        private set => preferences.Set(MusicDataKey, (sound.MusicOn = value) ? 1 : 0);
    }

    public bool VibrationEnabled { get; private set; }

    public string SaveKey => "snd";

    public bool GetUserSetting(UserSettingType type) => type switch
    {
        UserSettingType.Sfx => SfxEnabled,
        UserSettingType.Music => MusicEnabled,
        UserSettingType.Vibration => VibrationEnabled,
        _ => false,
    };

    /// <summary>Sets a switch. Raises its event even if the value stays the same.</summary>
    public void SetUserSetting(UserSettingType type, bool value)
    {
        switch (type)
        {
            case UserSettingType.Sfx:
                SfxEnabled = value;
                OnSfxChanged.SafeInvoke(value);
                break;
            case UserSettingType.Music:
                MusicEnabled = value;
                OnMusicChanged.SafeInvoke(value);
                break;
            case UserSettingType.Vibration:
                VibrationEnabled = vibration.Enable = value;
                OnVibrationChanged.SafeInvoke(value);
                break;
        }

        saveFeature.SaveManager.TryToSave();
    }

    public JSONNode GenerateSaveData() => JSONNode.Of(
        (SfxDataKey, SfxEnabled), (MusicDataKey, MusicEnabled), (VibrationDataKey, VibrationEnabled));

    /// <summary>A switch that is missing from an existing save is off, unless this machine remembers it.</summary>
    public void PrepareFromSave(JSONNode saveData)
    {
        if (saveData.IsAbsent())
        {
            VibrationEnabled = vibration.Enable;
            return;
        }

        // Sound settings of this machine come first: the save may be out of date, or from elsewhere.
        if (preferences.Int(SfxDataKey) == null)
            SfxEnabled = saveData[SfxDataKey].AsBool();
        if (preferences.Int(MusicDataKey) == null)
            MusicEnabled = saveData[MusicDataKey].AsBool();
        VibrationEnabled = saveData[VibrationDataKey].AsBool();
    }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        vibration = featureStorage.Vibration();
        saveFeature = featureStorage.Save();
        return Ready;
    }
}

public static class SettingsFeatureExtensions
{
    public static SettingsFeature Settings(this IFeatureStorage storage) => storage.GetFeature<SettingsFeature>()!;
}
