namespace Tarrowind.Bulwarth.Battle.Model.Components;

// What the player taps, and the immediate answers.

/// <summary>Tapped by the player. The answering system removes it.</summary>
public struct Clicked;

/// <summary>Tapped on its number in the queue, to take it out.</summary>
public struct ForceClicked;

/// <summary>A defender that waits for a platform, or a building whose product the commandant fetches.</summary>
public struct Selected;

/// <summary>A building or booster that cannot be used yet.</summary>
public struct Blocked;

/// <summary>Hops once. For the views, which remove it.</summary>
public struct JumpAnim;

/// <summary>A platform to which the selected defender could go.</summary>
public struct Marked;

/// <summary>A platform to which a defender is walking.</summary>
public struct Flagged;

/// <summary>Asks the player to look here.</summary>
public struct ShowHint
{
    /// <summary>An entity whose <see cref="PerformsAction"/> ends the hint.</summary>
    public Entity timer;
}
