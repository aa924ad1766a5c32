namespace Tarrowind.Engine.Hosting;

/// <summary>
/// The program's pause, resume and end. A minimised window or a sleeping machine pauses the game; a covered window does not.
/// </summary>
public sealed class Application
{
    private readonly List<Listener> listeners = [];
    private readonly Action<Exception, object> report;

    internal Application(Action<Exception, object> report) => this.report = report;

    /// <summary>
    /// Raised first when the game ends. If a listener completes a task, the code that awaits it still runs before the last save.
    /// </summary>
    public event Action? Closing;

    /// <summary>Whether to offer tools that change the game. Players would only spoil their progress with them.</summary>
    public bool IsForDeveloper { get; set; }

    public bool IsPaused { get; private set; }

    /// <summary>
    /// Whether the player is in another window. The game goes on, except for what needs the player, like a battle.
    /// </summary>
    public bool IsTurnedAway { get; set; }

    /// <summary>The current frame is the last one.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>Whether the program should start again after its end, as a new process.</summary>
    public bool IsRestarting { get; private set; }

    /// <summary>
    /// Calls back when the game is paused, resumed or quit, until the result is disposed. Quitting pauses first.
    /// </summary>
    /// <param name="priority">Lower ones are called first, equal ones in the order they were added.</param>
    public IDisposable Listen(int priority, Action? paused = null, Action? resumed = null, Action? quitting = null)
    {
        var listener = new Listener(listeners, priority, paused, resumed, quitting);
        var place = listeners.FindIndex(other => other.Priority > priority);
        listeners.Insert(place < 0 ? listeners.Count : place, listener);
        return listener;
    }

    public void Quit() => IsEnding = true;

    public void Restart() => IsEnding = IsRestarting = true;

    internal void Pause()
    {
        if (IsPaused)
            return;
        IsPaused = true;
        Tell(static listener => listener.Paused);
    }

    internal void Resume()
    {
        if (!IsPaused)
            return;
        IsPaused = false;
        Tell(static listener => listener.Resumed);
    }

    internal void End(MainLoop loop)
    {
        if (Closing != null)
        {
            Call(Closing);
            loop.RunOut();
        }

        Pause();
        Tell(static listener => listener.Quitting);
    }

    private void Tell(Func<Listener, Action?> choose)
    {
        foreach (var listener in listeners.ToArray())
            Call(choose(listener));
    }

    /// <summary>Reports exceptions: a listener that fails must not keep the others from the last save.</summary>
    private void Call(Action? listener)
    {
        try
        {
            listener?.Invoke();
        }
        catch (Exception error)
        {
            report(error, this);
        }
    }

    private sealed record Listener(List<Listener> Among, int Priority, Action? Paused, Action? Resumed, Action? Quitting)
        : IDisposable
    {
        public void Dispose() => Among.RemoveAll(other => ReferenceEquals(other, this));
    }
}
