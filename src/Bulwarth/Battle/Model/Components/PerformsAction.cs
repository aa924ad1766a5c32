namespace Tarrowind.Bulwarth.Battle.Model.Components;

/// <summary>
/// The entity does something that takes time: trains, produces, waits for an item, is about to appear. Other components say
/// what. <see cref="Systems.Utilities.TimerActions"/> begins it; the system that handles its end removes it.
/// </summary>
public struct PerformsAction
{
    /// <summary>The entity that counts the time down; <see cref="Entity.None"/> once the time is up.</summary>
    public Entity timerEntity;

    /// <summary>Becomes true one tick after the time is up.</summary>
    public bool finished;
}

/// <summary>A building that is about to start production.</summary>
public struct WaitsForPerformer;

/// <summary>A building whose progress bar stays full until its product is fetched.</summary>
public struct DontReset;
