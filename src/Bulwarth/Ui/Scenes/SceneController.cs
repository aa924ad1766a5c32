namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>The root of a scene.</summary>
public abstract class SceneController : SceneObject
{
    private readonly ReplaySubject<Unit> onSceneActivated = new(1);

    /// <summary>Once, when all of the scene is there. Whoever comes later is told at once.</summary>
    public Observable<Unit> OnSceneActivated => onSceneActivated;

    public bool IsSceneActivated { get; private set; }

    /// <summary>Once, when it stands on the stage.</summary>
    public void ActivateScene()
    {
        ProcessSceneActivation();
        IsSceneActivated = true;
        onSceneActivated.OnNext(Unit.Default);
        onSceneActivated.OnCompleted();
    }

    protected abstract void ProcessSceneActivation();
}
