namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Shows alerts one at a time, while others wait.</summary>
public sealed class AlertsFeature() : Feature(FeatureDependencyType.Alerts, "Alerts Feature")
{
    private readonly List<Alert> alerts = [];
    private readonly Dictionary<object, AlertKinds> blockers = [];

    /// <summary>Opened alerts. Only the last one can be visible: the others have stepped aside for a purchase.</summary>
    private readonly List<AlertView> shown = [];

    /// <summary>The widget in which alerts are shown. They wait until there is one.</summary>
    public Widget? Root
    {
        get;
        set
        {
            field = value;
            ShowNext();
        }
    }

    public bool IsShowing => shown.Count > 0;

    public void AddAlert(Alert? alert)
    {
        if (alert == null)
            return;
        alerts.Add(alert);
        ShowNext();
    }

    /// <summary>
    /// Shows an alert and waits for the player's answer. The code after the <c>await</c> runs from the main loop, never inside a
    /// click.
    /// </summary>
    /// <param name="alert">Creates the alert, given the callback for its buttons.</param>
    public Task<T> Ask<T>(Func<Block<T>, Alert> alert)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        AddAlert(alert(answer.SetResult));
        return answer.Task;
    }

    /// <summary>Tells the player that the game can't start, and completes when they tap the button to try again.</summary>
    /// <inheritdoc cref="ErrorAlert.AtStart"/>
    public Task AskForRetry(Phrase? advice = null, long code = 0) =>
        Ask<Null>(retry => ErrorAlert.AtStart(() => retry(Null.Value), advice, code));

    /// <summary>Whether this alert is on the screen or waits for its turn.</summary>
    public bool Has(Alert alert) => shown.Exists(view => view.Alert == alert) || alerts.Contains(alert);

    /// <summary>Holds back all alerts of these kinds that are not on the screen yet. Other kinds overtake them.</summary>
    /// <param name="blocker">Owns the block: only the same object can end it.</param>
    /// <returns>False, without any change, if the blocker is null or already blocks something.</returns>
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
        if (Root is not { IsGone: false } || alerts.Find(IsNext) is not { } next)
            return;
        alerts.Remove(next);
        var view = new AlertView(next, Release);
        shown.Add(view);
        Root.Add(view);
    }

    private bool IsNext(Alert alert) =>
        !HasBlockers(alert.Kind) && (shown.Count == 0 || (alert.IsPayment && shown[^1].HasSteppedAside));

    private void Release(AlertView view)
    {
        if (shown.Remove(view))
            ShowNext();
    }
}

public static class AlertsFeatureExtensions
{
    public static AlertsFeature Alerts(this IFeatureStorage storage) => storage.GetFeature<AlertsFeature>()!;
}
