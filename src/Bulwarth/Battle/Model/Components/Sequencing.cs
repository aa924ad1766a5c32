namespace Tarrowind.Bulwarth.Battle.Model.Components.Sequencing;

// The queue of places that the commandant will visit.

/// <summary>The commandant's queue.</summary>
public struct Sequence
{
    /// <summary>The number of places in the queue.</summary>
    public int order;
}

public struct Queued
{
    /// <summary>The position in the queue; 1 is next.</summary>
    public int order;

    /// <summary>The player queued this place right after a delivery to a tower, not counting repairs.</summary>
    public bool followsDelivery;
}

/// <summary>First in the queue: the commandant sets out for it as soon as he is free.</summary>
public struct HasTurn;

/// <summary>The commandant's visit to this place is cancelled.</summary>
public struct Cancelled;

/// <summary>A cancelled place that leaves the queue later in the same tick.</summary>
public struct ReadyToRemove;
