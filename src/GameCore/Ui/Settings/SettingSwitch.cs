namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>A row with one of the player's switches, in the settings and on the pause screen.</summary>
public sealed class SettingSwitch : SettingRow
{
    public SettingSwitch(SpriteId icon, Phrase name, UserSettingType type) : this(icon, name, type, new Switch()) { }

    private SettingSwitch(SpriteId icon, Phrase name, UserSettingType type, Switch toggle) : base(icon, name, toggle)
    {
        var settings = KRGC.Features.Settings();
        toggle.IsOn = settings.GetUserSetting(type);
        toggle.Changed += isOn => settings.SetUserSetting(type, isOn);
    }
}
