using Tarrowind.Bulwarth.SceneManagment.SequenceLoading;

namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>Loads and unloads the scenes of the game. There is at most one of each type.</summary>
/// <param name="first">The scene that opens when the game starts.</param>
/// <param name="recover">Called when a scene has failed to open, so that the player isn't stuck.</param>
public sealed class SceneLoader(
    Func<SceneLoader, SceneLoadParameters, SceneController> create, SceneLoadParameters first,
    Action<SceneLoader, SceneLoadParameters>? recover = null) : SceneObject
{
    private readonly Dictionary<SceneType, SceneController> loadedScenes = [];
    private readonly Subject<SceneType> onSceneLoaded = new(), onSceneUnloaded = new();
    private readonly Curtain curtain = new();

    public Observable<SceneType> OnSceneLoaded => onSceneLoaded;

    public Observable<SceneType> OnSceneUnloaded => onSceneUnloaded;

    /// <summary>A new sequence of scene changes, hidden by the curtain.</summary>
    public SceneLoadingSequence Sequence => new(this, curtain);

    public SceneController this[SceneType loaded] => loadedScenes[loaded];

    /// <summary>Fails if the scene is already loaded, or if it throws while it opens. A scene that throws is removed.</summary>
    public Reply<Null> LoadScene(SceneLoadParameters parameters)
    {
        var type = parameters.SceneType;
        if (loadedScenes.ContainsKey(type))
            return Failure.Unknown;

        try
        {
            var scene = loadedScenes[type] = Add(create(this, parameters));
            scene.OnSceneActivated.Subscribe(_ => LogWhenDrawn(type).Forget());
            curtain.BringToFront();
            scene.ActivateScene();
        }
        catch (Exception error)
        {
            GameCore.Logger.Exception($"The scene {type} does not open: {error}");
            if (loadedScenes.Remove(type, out var broken))
                broken.Destroy();
            recover?.Invoke(this, parameters);
            return new Failure(-1, error.Message);
        }

        onSceneLoaded.OnNext(type);
        return Null.Value;
    }

    /// <summary>Completes when the scene has been destroyed, or at once if it isn't loaded.</summary>
    public async Task<Reply<Null>> UnloadScene(SceneType sceneType)
    {
        if (loadedScenes.Remove(sceneType, out var scene))
            await Unload(scene);
        onSceneUnloaded.OnNext(sceneType);
        return Null.Value;
    }

    /// <summary>Replaces a scene without the curtain, and without raising <see cref="OnSceneUnloaded"/>.</summary>
    public async Task<Reply<Null>> UnloadThenLoadScene(SceneType toUnload, SceneLoadParameters toLoad)
    {
        if (loadedScenes.Remove(toUnload, out var scene))
            await Unload(scene);
        return LoadScene(toLoad);
    }

    /// <summary>Unloads one scene after the other, without raising <see cref="OnSceneUnloaded"/>.</summary>
    /// <param name="filter">The scenes to keep. Null keeps none.</param>
    public async Task UnloadAllScenesExcept(params SceneType[]? filter)
    {
        while (loadedScenes.Keys.Except(filter ?? []).ToArray() is [var type, ..] && loadedScenes.Remove(type, out var scene))
            await Unload(scene);
    }

    protected override void OnCreated()
    {
        Add(curtain);
        LoadScene(first);
    }

    private async Task LogWhenDrawn(SceneType type)
    {
        await WaitFor(Wait.EndOfFrame);
        Log.Info($"The scene {type} is open");
    }

    private async Task Unload(SceneController scene)
    {
        scene.Destroy();
        await WaitFor(Wait.EndOfFrame);
        await NextFrame();
    }
}
