namespace Tarrowind.Bulwarth.Battle.Model.Components;

// The commandant, whom the player sends on errands. There is one.

public struct Commandant;

/// <summary>Busy with an order of the player.</summary>
public struct ExecutesCommand;

/// <summary>Halts where he is.</summary>
public struct Stopped;

/// <summary>
/// On the commandant: goes home as soon as he is free. There is one more entity with it, which the home button taps.
/// </summary>
public struct GoHome;

public struct StandOnPlatform
{
    public long platformId;
}

/// <summary>Inside a broken tower, which he repairs.</summary>
public struct Invisible;

/// <summary>The tower under him breaks: he may not repair it before he has left it.</summary>
public struct InvisibleBlock;

/// <summary>
/// Despite its name it means that water has put out a fire. On the commandant: he has just done so. For the views, which remove
/// it. On a tower: it still smokes.
/// </summary>
public struct PutsOnFire;
