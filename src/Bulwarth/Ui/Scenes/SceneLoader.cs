using Tarrowind.Bulwarth.SceneManagment.SequenceLoading;

namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>Where the scenes of the game stand. There is one of each type at most.</summary>
/// <param name="first">Opens when the game starts.</param>
/// <param name="recover">Finds a way on for the player when a scene has thrown while it opened.</param>
public sealed class SceneLoader(
    Func<SceneLoader, SceneLoadParameters, SceneController> create, SceneLoadParameters first,
    Action<SceneLoader, SceneLoadParameters>? recover = null) : SceneObject
{
    private readonly Dictionary<SceneType, SceneController> loadedScenes = [];
    private readonly Subject<SceneType> onSceneLoaded = new(), onSceneUnloaded = new();
    private readonly Curtain curtain = new();

    public Observable<SceneType> OnSceneLoaded => onSceneLoaded;

    public Observable<SceneType> OnSceneUnloaded => onSceneUnloaded;

    /// <summary>A new change of scenes, behind the curtain.</summary>
    public SceneLoadingSequence Sequence => new(this, curtain);

    public SceneController this[SceneType loaded] => loadedScenes[loaded];

    /// <summary>Fails when there is such a scene already, or when it throws: nothing is left of it then.</summary>
    public void LoadScene(SceneLoadParameters parameters, Block? onSuccess = null, FailBlock? onFail = null)
    {
        var type = parameters.SceneType;
        if (loadedScenes.ContainsKey(type))
        {
            onFail.SafeInvoke();
            return;
        }

        try
        {
            var scene = loadedScenes[type] = Add(create(this, parameters));
            curtain.BringToFront();
            scene.ActivateScene();
        }
        catch (Exception error)
        {
            GameCore.Logger.Exception($"The scene {type} does not open: {error}");
            if (loadedScenes.Remove(type, out var broken))
                broken.Destroy();
            onFail.SafeInvoke(-1, error.Message);
            recover?.Invoke(this, parameters);
            return;
        }

        Start(LogWhenDrawn(type));
        onSceneLoaded.OnNext(type);
        onSuccess.SafeInvoke();
    }

    /// <summary>Completes when nothing is left of the scene. Of one that is not there, nothing is left at once.</summary>
    public void UnloadScene(SceneType sceneType, Block? onComplete = null)
    {
        if (loadedScenes.Remove(sceneType, out var scene))
            Start(Unload(scene, Complete));
        else
            Complete();

        void Complete()
        {
            onSceneUnloaded.OnNext(sceneType);
            onComplete.SafeInvoke();
        }
    }

    /// <summary>One after the other, and without telling <see cref="OnSceneUnloaded"/>.</summary>
    /// <param name="filter">The scenes that stay. Null spares none.</param>
    public void UnloadAllScenesExcept(Block? onComplete, params SceneType[]? filter)
    {
        if (loadedScenes.Keys.Except(filter ?? []).ToArray() is [var type, ..] && loadedScenes.Remove(type, out var scene))
            Start(Unload(scene, () => UnloadAllScenesExcept(onComplete, filter)));
        else
            onComplete.SafeInvoke();
    }

    protected override void OnCreated()
    {
        Add(curtain);
        LoadScene(first);
    }

    private static IEnumerable<Wait?> LogWhenDrawn(SceneType type)
    {
        yield return Wait.EndOfFrame;
        Log.Info($"The scene {type} is open");
    }

    private static IEnumerable<Wait?> Unload(SceneController scene, Block onComplete)
    {
        scene.Destroy();
        yield return Wait.EndOfFrame;
        yield return null;
        onComplete();
    }
}
