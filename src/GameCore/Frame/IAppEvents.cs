namespace Tarrowind.GameCore.AppEvents;

/// <summary>Orders listeners: the lowest number is called first, equal ones in the order in which they were added.</summary>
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

/// <summary>Notifies listeners when the application pauses, resumes or quits. Methods return whether anything changed.</summary>
public interface IAppEvents
{
    bool AddAppResumeListener(IAppResumeListener? listener);

    bool RemoveAppResumeListener(IAppResumeListener? listener);

    bool AddAppPauseListener(IAppPauseListener? listener);

    bool RemoveAppPauseListener(IAppPauseListener? listener);

    bool AddAppQuitListener(IAppQuitListener? listener);

    bool RemoveAppQuitListener(IAppQuitListener? listener);
}
