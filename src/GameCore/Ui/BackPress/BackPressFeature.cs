namespace Tarrowind.GameCore.Ui.BackPress;

/// <summary>
/// Offers the back key to its listeners, the frontmost first. If none of them handles it, asks the player whether to leave the
/// game.
/// </summary>
/// <param name="root">Outlives all scenes.</param>
public sealed class BackPressFeature(Component root) : Feature(FeatureDependencyType.BackPress, "BackPress Feature")
{
    private readonly Dictionary<IBackPressListener, BackKey> listeners = [];
    private bool isEnabled;

    /// <summary>Raised when the player has confirmed leaving, just before the game quits.</summary>
    public event Block? OnExit;

    /// <summary>Raised when the player decides to stay.</summary>
    public event Block? OnCancel;

    public void Enable() => isEnabled = true;

    public void Disable() => isEnabled = false;

    /// <summary>
    /// Adds a listener. Scene objects and components are asked by their position in the scene, the frontmost first. Of other
    /// listeners, the latest is asked first.
    /// </summary>
    /// <returns>False if the listener is null or was already added.</returns>
    public bool AddListener(IBackPressListener? listener)
    {
        if (listener == null || listeners.ContainsKey(listener))
            return false;
        var place = listener as SceneObject ?? (listener as Component ?? root).Object;
        listeners[listener] = place.AddComponent(new BackKey(() => isEnabled && listener.OnBackPress()));
        return true;
    }

    /// <returns>False if it wasn't listening.</returns>
    public bool RemoveListener(IBackPressListener? listener)
    {
        if (listener == null || !listeners.Remove(listener, out var key))
            return false;
        key.Destroy();
        return true;
    }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        var alerts = featureStorage.Alerts();
        var exitAlert = new YesNoAlert(AlertType.Negative, Texts.KrgcExitHeader, Texts.KrgcExitMessage,
            Texts.KrgcExitConfirm, Texts.Cancel, AcceptClose, () => OnCancel.SafeInvoke());
        root.Stage.Input.KeyPressed += press =>
        {
            // Asks only once: the alert may still be waiting for its turn.
            if (isEnabled && press is { Key: Key.Escape, IsRepeat: false } && !alerts.Has(exitAlert))
                alerts.AddAlert(exitAlert);
        };
        return Ready;
    }

    private void AcceptClose()
    {
        OnExit.SafeInvoke();
        root.Stage.Application.Quit();
    }
}

public static class BackPressFeatureExtensions
{
    public static BackPressFeature BackPress(this IFeatureStorage storage) => storage.GetFeature<BackPressFeature>()!;
}
