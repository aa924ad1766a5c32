namespace Tarrowind.Bulwarth.SceneManagment.SequenceLoading;

/// <summary>Loads and unloads scenes one after another, up to the first that fails. The player sees nothing of it.</summary>
public sealed class SceneLoadingSequence(SceneLoader loader, Curtain curtain)
{
    private readonly Queue<Action<Block, FailBlock>> actions = [];
    private Block? successHandler;
    private FailBlock? failHandler;

    public SceneLoadingSequence LoadScene(SceneLoadParameters parameters)
    {
        actions.Enqueue((done, fail) => loader.LoadScene(parameters, done, fail));
        return this;
    }

    public SceneLoadingSequence UnloadScene(SceneType sceneType)
    {
        actions.Enqueue((done, _) => loader.UnloadScene(sceneType, done));
        return this;
    }

    public SceneLoadingSequence SetSuccessHandler(Block handler)
    {
        successHandler = handler;
        return this;
    }

    public SceneLoadingSequence SetFailHandler(FailBlock handler)
    {
        failHandler = handler;
        return this;
    }

    public void Start() => curtain.Fall(Continue);

    private void Continue()
    {
        if (actions.TryDequeue(out var action))
        {
            action(Continue, Fail);
            return;
        }

        curtain.Rise();
        successHandler.SafeInvoke();
    }

    private void Fail(long code, string? message)
    {
        curtain.Rise();
        failHandler.SafeInvoke(code, message);
    }
}
