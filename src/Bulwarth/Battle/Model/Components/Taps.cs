namespace Tarrowind.Bulwarth.Battle.Model.Components;

// What the player taps, and the immediate reactions.

/// <summary>Tapped by the player. The system that handles the tap removes it.</summary>
public struct Clicked;

/// <summary>The player tapped the queue number of this place or defender, to cancel the visit.</summary>
public struct ForceClicked;

/// <summary>The defender to send to the next tapped platform, or a building whose product the commandant is fetching.</summary>
public struct Selected;

/// <summary>A building or booster that cannot be used yet.</summary>
public struct Blocked;

/// <summary>Hops once. For the views, which remove it.</summary>
public struct JumpAnim;

/// <summary>A platform to which the selected defender could go.</summary>
public struct Marked;

/// <summary>A platform to which a defender is walking.</summary>
public struct Flagged;

/// <summary>Something idle that the views remind the player of.</summary>
public struct ShowHint
{
    /// <summary>An entity whose <see cref="PerformsAction"/> times the next reminder.</summary>
    public Entity timer;
}
