/*
 * Counts taps on the version text and opens the page at the third one in a quick series.
 */
namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>Shows the version of the game. A few quick taps on it open the developers' page.</summary>
public sealed class SettingsDevModeController : Clickable
{
    private const int TapsToActivateDevMode = 3;
    private const float MaxDelayBetweenTaps = 1;

    private readonly FragmentsSystem fragmentsSystem;
    private int taps;
    private double lastTap;

    public SettingsDevModeController(FragmentsSystem fragmentsSystem)
    {
        this.fragmentsSystem = fragmentsSystem;
        Add(new TextLine(Theme.Note, Texts.KrgcSettingsGameVersion(AppVersion.Name, NativeUtils.GetBundleVersion())));
    }

    protected override void OnClicked()
    {
        // The pause is measured from the previous tap, not from the first. Taps at 10.0, 10.8 and
        // 11.7 count 1, 2, 3 and open the page; a tap at 13.0 would start again at 1.
        taps = Stage.Clock.RealNow - lastTap <= MaxDelayBetweenTaps ? taps + 1 : 1;
        lastTap = Stage.Clock.RealNow;
        // Compares for equality, so a fourth quick tap doesn't open the page a second time.
        if (taps == TapsToActivateDevMode)
            fragmentsSystem.ShowFragment(CoreFragmentKind.DevMode);
    }
}
