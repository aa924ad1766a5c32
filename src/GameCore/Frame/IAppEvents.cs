namespace Tarrowind.GameCore.AppEvents;

/// <summary>The lowest number is called first; equals in the order in which they were added.</summary>
public interface IAppEventPriority
{
    int Priority { get; }
}

public interface IAppPauseListener : IAppEventPriority
{
    void OnAppPaused();
}

public interface IAppResumeListener : IAppEventPriority
{
    void OnAppResumed();
}

public interface IAppQuitListener : IAppEventPriority
{
    void OnAppQuit();
}

/// <summary>Tells its listeners when the application pauses, goes on and ends. All return whether anything changed.</summary>
public interface IAppEvents
{
    bool AddAppResumeListener(IAppResumeListener? listener);

    bool RemoveAppResumeListener(IAppResumeListener? listener);

    bool AddAppPauseListener(IAppPauseListener? listener);

    bool RemoveAppPauseListener(IAppPauseListener? listener);

    bool AddAppQuitListener(IAppQuitListener? listener);

    bool RemoveAppQuitListener(IAppQuitListener? listener);
}
