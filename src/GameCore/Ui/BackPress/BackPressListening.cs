namespace Tarrowind.GameCore.Ui.BackPress;

/// <summary>Lets the screen, page or panel with this component handle the back key while it is active.</summary>
public sealed class BackPressListening(IBackPressListener listener) : Component
{
    /// <summary>Null in a scene that runs without the framework.</summary>
    private BackPressFeature? backPress;

    protected override void OnCreated()
    {
        backPress = KRGC.Features.GetFeature<BackPressFeature>();
        backPress?.AddListener(listener);
    }

    protected override void OnDestroyed() => backPress?.RemoveListener(listener);
}
