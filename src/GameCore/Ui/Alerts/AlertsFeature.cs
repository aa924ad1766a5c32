namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Shows alerts one at a time, in the order in which they came.</summary>
public sealed class AlertsFeature() : Feature(FeatureDependencyType.Alerts, "Alerts Feature")
{
    private readonly List<Alert> alerts = [];
    private readonly Dictionary<object, AlertKinds> blockers = [];
    private AlertView? shown;

    /// <summary>Where they are shown. Until there is a place they wait.</summary>
    public Widget? Root
    {
        get;
        set
        {
            field = value;
            ShowNext();
        }
    }

    public bool IsShowing => shown != null;

    public void AddAlert(Alert? alert)
    {
        if (alert == null)
            return;
        alerts.Add(alert);
        ShowNext();
    }

    /// <summary>Whether this alert is on the screen or waits for its turn.</summary>
    public bool Has(Alert alert) => shown?.Alert == alert || alerts.Contains(alert);

    /// <summary>Holds back all alerts of these kinds that are not on the screen yet. Others go past them.</summary>
    /// <param name="blocker">Owns the block: only the same object can end it.</param>
    /// <returns>False when it blocks already. Nothing changes then.</returns>
    public bool AddBlocker(object? blocker, AlertKinds kindsToBlock) => blocker != null && blockers.TryAdd(blocker, kindsToBlock);

    public bool RemoveBlocker(object? blocker)
    {
        if (blocker == null || !blockers.Remove(blocker))
            return false;
        ShowNext();
        return true;
    }

    public bool HasBlockers(AlertKinds blockedKinds) => blockers.Values.Any(kinds => (kinds & blockedKinds) != 0);

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        Root = initOptions.AlertsRoot;
        return Ready;
    }

    private void ShowNext()
    {
        if (shown != null || Root is not { IsGone: false } || alerts.Find(alert => !HasBlockers(alert.Kind)) is not { } next)
            return;
        alerts.Remove(next);
        Root.Add(shown = new AlertView(next, Release));
    }

    private void Release(AlertView view)
    {
        if (shown != view)
            return;
        shown = null;
        ShowNext();
    }
}

public static class AlertsFeatureExtensions
{
    public static AlertsFeature Alerts(this IFeatureStorage storage) => storage.GetFeature<AlertsFeature>()!;
}
