namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>How a tower looks.</summary>
public enum TowerState
{
    /// <summary>To be built in a later wave.</summary>
    Site,
    Standing,
    Burning,

    /// <summary>About to fall.</summary>
    Trembling,
    Ruin,

    /// <summary>The commandant is inside, repairing it.</summary>
    Healing,
}
