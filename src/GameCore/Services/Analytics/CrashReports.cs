namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>Writes errors to the data folder: those reported by the framework, and exceptions that nothing else caught.</summary>
public sealed class CrashReports : Component
{
    private ReportFile file = null!;
    private CoreDefaultsFeature? coreDefaults;
    private string? last;

    protected override void OnCreated()
    {
        file = new ReportFile(Stage.Platform.Folder, "crashes");
        coreDefaults = KRGC.Features.CoreDefaults();
        Stage.Failed += Report;
        Logger.CrashReporter = Report;
    }

    protected override void OnDestroyed()
    {
        Stage.Failed -= Report;
        if (Logger.CrashReporter == Report)
            Logger.CrashReporter = null;
    }

    private void Report(Exception error)
    {
        // Skips repeats: an error in every frame would soon push all others out of the file.
        var text = error.ToString();
        if (text != last)
            file.Write("exception", ("user_id", coreDefaults?.PlayerId), ("version", AppVersion.Name), ("error", last = text));
    }
}
