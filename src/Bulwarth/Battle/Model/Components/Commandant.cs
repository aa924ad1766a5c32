namespace Tarrowind.Bulwarth.Battle.Model.Components;

// The commandant, whom the player sends on errands. There is one.

public struct Commandant;

/// <summary>Busy with an order from the player.</summary>
public struct ExecutesCommand;

/// <summary>An order to the commandant to halt where he is.</summary>
public struct Stopped;

/// <summary>
/// On the commandant: he goes home as soon as he is free. Also marks the entity that gets the taps on the home button.
/// </summary>
public struct GoHome;

public struct StandOnPlatform
{
    public long platformId;
}

/// <summary>The commandant is inside a broken tower, repairing it.</summary>
public struct Invisible;

/// <summary>Keeps the commandant from repairing the tower that is breaking under him.</summary>
public struct InvisibleBlock;

/// <summary>
/// Despite its name: a fire has been put out. On a tower, while it smokes. On the commandant, until the views have shown his
/// success.
/// </summary>
public struct PutsOnFire;
