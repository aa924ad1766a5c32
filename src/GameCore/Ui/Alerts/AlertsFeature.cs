using Tarrowind.Engine.Interface;
using Tarrowind.GameCore.Features;

namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Shows alerts one at a time, in the order in which they came.</summary>
public sealed class AlertsFeature() : Feature(FeatureDependencyType.Alerts, "Alerts Feature")
{
    private readonly Queue<Alert> alerts = [];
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

    public void AddAlert(Alert? alert)
    {
        if (alert == null)
            return;
        alerts.Enqueue(alert);
        ShowNext();
    }

    /// <summary>Whether this alert is on the screen or waits for its turn.</summary>
    public bool Has(Alert alert) => shown?.Alert == alert || alerts.Contains(alert);

    protected override void InitProcess(FeaturesInitOptions initOptions, IFeatureStorage featureStorage, Block? onSuccess, FailBlock? onFail)
    {
        Root = initOptions.AlertsRoot;
        Initialized();
        onSuccess.SafeInvoke();
    }

    private void ShowNext()
    {
        if (shown == null && Root is { IsGone: false } && alerts.TryDequeue(out var next))
            Root.Add(shown = new AlertView(next, Release));
    }

    private void Release()
    {
        shown = null;
        ShowNext();
    }
}

public static class AlertsFeatureExtensions
{
    public static AlertsFeature Alerts(this IFeatureStorage storage) => storage.GetFeature<AlertsFeature>()!;
}
