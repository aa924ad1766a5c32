namespace Tarrowind.GameCore.Ui.BackPress;

/// <summary>
/// Asks its listeners whether they have a use for the back key, those in front first. When nobody has, it asks the player whether
/// they want to leave the game.
/// </summary>
/// <param name="root">Outlives all scenes.</param>
public sealed class BackPressFeature(Component root) : Feature(FeatureDependencyType.BackPress, "BackPress Feature")
{
    private readonly Dictionary<IBackPressListener, BackKey> listeners = [];
    private bool isEnabled;

    /// <summary>The player has decided to leave. The application ends after this.</summary>
    public event Block? OnExit;

    /// <summary>The player stays after all.</summary>
    public event Block? OnCancel;

    public void Enable() => isEnabled = true;

    public void Disable() => isEnabled = false;

    /// <summary>A part of a scene is asked in its place there. Of listeners without a place, the latest is asked first.</summary>
    /// <returns>False when it listens already.</returns>
    public bool AddListener(IBackPressListener? listener)
    {
        if (listener == null || listeners.ContainsKey(listener))
            return false;
        var place = listener as SceneObject ?? (listener as Component ?? root).Object;
        listeners[listener] = place.AddComponent(new BackKey(() => isEnabled && listener.OnBackPress()));
        return true;
    }

    /// <returns>False when it did not listen.</returns>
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
            // As long as alerts cannot be shown the question waits, and one is enough.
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
