namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>A panel that the game adds to the page for developers, through <see cref="SettingsFeature.DevModePanel"/>.</summary>
public abstract class DevModeController : Row;
