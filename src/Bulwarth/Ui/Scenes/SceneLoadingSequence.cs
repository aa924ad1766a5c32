namespace Tarrowind.Bulwarth.SceneManagment.SequenceLoading;

/// <summary>Loads and unloads scenes one after another, until one fails. A curtain hides the change from the player.</summary>
public sealed class SceneLoadingSequence(SceneLoader loader, Curtain curtain)
{
    private readonly List<Func<Task<Reply<Null>>>> actions = [];

    public SceneLoadingSequence LoadScene(SceneLoadParameters parameters)
    {
        actions.Add(() => Task.FromResult(loader.LoadScene(parameters)));
        return this;
    }

    public SceneLoadingSequence UnloadScene(SceneType sceneType)
    {
        actions.Add(() => loader.UnloadScene(sceneType));
        return this;
    }

    public async Task<Reply<Null>> Start()
    {
        await curtain.Fall();
        Reply<Null> reply = Null.Value;
        for (var i = 0; i < actions.Count && reply.Succeeded; i++)
            reply = await actions[i]();
        curtain.Rise();
        return reply;
    }
}
