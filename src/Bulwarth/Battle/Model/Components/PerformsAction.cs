namespace Tarrowind.Bulwarth.Battle.Model.Components;

/// <summary>
/// Does something that takes time: trains, produces, waits for an item, is about to appear. What it is, the other components
/// tell. <see cref="Systems.Utilities.TimerActions"/> begins it; the system that acts on its end removes it.
/// </summary>
public struct PerformsAction
{
    /// <summary>None once the time is up.</summary>
    public Entity timerEntity;

    /// <summary>True from the run after the one in which the time was up.</summary>
    public bool finished;
}

/// <summary>A building that is to begin its production.</summary>
public struct WaitsForPerformer;

/// <summary>A building whose bar stays full until its product is fetched.</summary>
public struct DontReset;
