namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>The root of a scene.</summary>
public abstract class SceneController : SceneObject
{
    private readonly ReplaySubject<Unit> onSceneActivated = new(1);

    /// <summary>Raised once, when the scene is complete. Late subscribers are notified at once.</summary>
    public Observable<Unit> OnSceneActivated => onSceneActivated;

    public bool IsSceneActivated { get; private set; }

    /// <summary>Call this once, when the scene is on the stage.</summary>
    public void ActivateScene()
    {
        ProcessSceneActivation();
        IsSceneActivated = true;
        onSceneActivated.OnNext(Unit.Default);
        onSceneActivated.OnCompleted();
    }

    protected abstract void ProcessSceneActivation();
}
