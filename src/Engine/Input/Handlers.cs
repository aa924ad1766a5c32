namespace Tarrowind.Engine.Input;

/// <summary>
/// Delivers events to the handlers on an object: the object itself and its components. An exception in one handler is reported,
/// and the others are still called.
/// </summary>
internal sealed class Handlers(Stage stage)
{
    /// <summary>The first object, from this one upwards, with a handler of this type.</summary>
    public SceneObject? Nearest<T>(SceneObject? from) where T : class
    {
        while (from != null && !AskAll(from, 0, static (T _, int _) => true))
            from = from.Parent;
        return from;
    }

    public void TellAll<T, TNews>(SceneObject? target, TNews news, Action<T, TNews> call) where T : class
    {
        // Handlers may add and remove components.
        for (var i = -1; i < target?.Components.Count; i++)
            if (Part<T>(target, i) is { } handler)
                Tell(handler, news, call);
    }

    /// <summary>Asks all handlers; true when any of them says yes.</summary>
    public bool AskAll<T, TNews>(SceneObject target, TNews news, Func<T, TNews, bool> question) where T : class
    {
        var answer = false;
        for (var i = -1; i < target.Components.Count; i++)
            if (Part<T>(target, i) is { } handler)
                answer |= Ask(handler, news, question);
        return answer;
    }

    public void Tell<T, TNews>(T handler, TNews news, Action<T, TNews> call) where T : class
    {
        try
        {
            call(handler, news);
        }
        catch (Exception error)
        {
            stage.Report(error, handler);
        }
    }

    public bool Ask<T, TNews>(T handler, TNews news, Func<T, TNews, bool> question) where T : class
    {
        try
        {
            return question(handler, news);
        }
        catch (Exception error)
        {
            stage.Report(error, handler);
            return false;
        }
    }

    private static T? Part<T>(SceneObject target, int index) where T : class
    {
        Behaviour part = index < 0 ? target : target.Components[index];
        return part.IsRunning ? part as T : null;
    }
}
