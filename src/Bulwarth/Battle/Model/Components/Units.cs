namespace Tarrowind.Bulwarth.Battle.Model.Components.Units;

/// <summary>A defender.</summary>
public struct WallUnit
{
    /// <summary>Seconds that a delivery lasts, until the defender's next request.</summary>
    public float minAttackDuration, maxAttackDuration;
}

public struct Target
{
    public Entity targetEntity;
}

/// <summary>The defender shoots now. Added by the view, in the middle of the attack animation.</summary>
public struct CreateShot;

/// <summary>A shot of this defender or enemy is in the air.</summary>
public struct HasShot
{
    public Entity shot;
}

public struct CriticalHit
{
    /// <summary>From 0 to 1.</summary>
    public float probability;

    /// <summary>Strength of a critical hit: at 0.5, it adds the ordinary damage of 1.5 seconds.</summary>
    public float hit;
}

/// <summary>The end of a defender, enemy, shot or piece of loot. The views then destroy the entity.</summary>
public struct Dead;

/// <summary>The fractions of the waiting time left when the defender turns yellow and red.</summary>
public struct EfficiencyLimits
{
    public static readonly EfficiencyLimits Thirds = new() { upperBound = 0.66f, lowerBound = 0.33f };

    public float upperBound, lowerBound;
}

/// <summary>The defender has a request whose waiting time is to begin.</summary>
public struct UpdateTiming;

// What the defender asked for last, unless it was ammunition.

public struct RequiredHeal;

public struct RequiredWater;

public struct RequiredMagicHeal;

/// <summary>The defender needed first aid when the tower broke, and dies unless the magic wand repairs it in time.</summary>
public struct BlockComingBackDeadUnit
{
    /// <summary>Battle time.</summary>
    public double until;
}

/// <summary>The defender leaves the broken tower, unless the magic wand repairs it in time.</summary>
public struct BlockComingBackMoveUnit
{
    /// <summary>Battle time.</summary>
    public double until;
}
