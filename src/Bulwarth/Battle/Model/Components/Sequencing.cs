namespace Tarrowind.Bulwarth.Battle.Model.Components.Sequencing;

// The places that the commandant will visit, one after the other.

/// <summary>On the commandant.</summary>
public struct Sequence
{
    /// <summary>How many places there are.</summary>
    public int order;
}

public struct Queued
{
    /// <summary>1 is next.</summary>
    public int order;

    /// <summary>When the player ordered it, the commandant was to hand over before what he carries.</summary>
    public bool followsDelivery;
}

/// <summary>First in the queue: the commandant sets out for it as soon as he is free.</summary>
public struct HasTurn;

/// <summary>Is to leave the queue.</summary>
public struct Cancelled;

/// <summary>The places behind it in the queue have moved up, so it can leave.</summary>
public struct ReadyToRemove;
