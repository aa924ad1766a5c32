namespace Tarrowind.Bulwarth.Battle.Model.Components.Booster;

/// <summary>The button of a booster that is used in battle.</summary>
public struct Booster
{
    public BoosterType type;
}

/// <summary>How many of them the player has left.</summary>
public struct Amount
{
    public int value;
}

// On the commandant, for the whole battle.

public struct SuperSpeedBooster;

public struct SuperDamageBooster;

public struct SuperProductionBooster;

// On the commandant, until the end of the run that uses them.

public struct HurricaneBooster;

public struct MagicWandBooster;

/// <summary>On the wall: begins to blow, for the views. On an enemy: flies back.</summary>
public struct LaunchHurricane;

/// <summary>On the wall, for the views, which remove it.</summary>
public struct LaunchMagicWand;

/// <summary>This battle teaches the boosters.</summary>
public struct TutorialBooster;

/// <summary>The lesson has fired its first booster.</summary>
public struct BoosterTutorialStarted;
