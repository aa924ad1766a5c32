using Tarrowind.GameCore.Features;
using Tarrowind.GameCore.Features.CoreDefaults;
using Tarrowind.GameCore.Features.Localization;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Features.VornFiles;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Notifications;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.Bulwarth.Start;

/// <summary>Every feature of the framework.</summary>
public static class FeatureStorageBuilder
{
    /// <summary>
    /// The order counts: those that could start at the same time start in it, and in it their parts of the save are written and
    /// restored. The chronometer comes before all that ask it while they are restored.
    /// </summary>
    public static FeatureStorage Build(GCConfig config, GCBehaviour root) => new(
    [
        new LocalizationFeature(root.Stage.Library.Terms),
        new PlayServiceFeature(config.PlayService, root.Stage.Platform),
        new AlertsFeature(),
        new NotificationsFeature(),
        new BackPressFeature(root),
        new ChronometerFeature(root, root.Stage.Clock, TimeProvider.System),
        new VornFeature(),
        new VornFilesFeature(Path.Combine(Library.Folder, "config")),
        new CoreDefaultsFeature(root, root.Stage.Platform),
        new RateFeature(config.Rate, root.Stage.Platform),
        new ScreensFeature(),
        new DropItemSystemFeature(config.DropItemSystem),
        new SaveFeature(
            root, config.Save, root.Stage.Platform, new PlayServicesCloudSaveProvider(root.Stage.Platform), new SaveQuestions()),
        new VibrationFeature(root.Stage.Platform),
        new SettingsFeature(root.Stage.Sound),
    ]);
}
