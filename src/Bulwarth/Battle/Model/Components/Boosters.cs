namespace Tarrowind.Bulwarth.Battle.Model.Components.Booster;

/// <summary>The button of a booster that is used in battle.</summary>
public struct Booster
{
    public BoosterType type;
}

/// <summary>On a booster's button: how many the player has left.</summary>
public struct Amount
{
    public int value;
}

// Boosters chosen before the battle. On the commandant, for the whole battle.

public struct SuperSpeedBooster;

public struct SuperDamageBooster;

public struct SuperProductionBooster;

// Boosters used in mid-battle. On the commandant, until they take effect in the same tick.

public struct HurricaneBooster;

public struct MagicWandBooster;

/// <summary>On an enemy: it's being blown back. On the wall: tells the views to show the hurricane; they remove this.</summary>
public struct LaunchHurricane;

/// <summary>On the wall: tells the views to show the magic wand's effect; they remove this.</summary>
public struct LaunchMagicWand;

/// <summary>This battle teaches the boosters.</summary>
public struct TutorialBooster;

/// <summary>The lesson has fired its first booster.</summary>
public struct BoosterTutorialStarted;
