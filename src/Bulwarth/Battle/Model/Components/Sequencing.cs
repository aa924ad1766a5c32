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

    /// <summary>When the player queued this place, the previous place in the queue was a tower that gets a delivery.</summary>
    public bool followsDelivery;
}

/// <summary>First in the queue: the commandant sets out for it as soon as he is free.</summary>
public struct HasTurn;

/// <summary>The place is to leave the queue.</summary>
public struct Cancelled;

/// <summary>A cancelled place that leaves the queue later in the same tick.</summary>
public struct ReadyToRemove;
