namespace Tarrowind.Bulwarth.Battle.Model.Components.Units;

/// <summary>A defender.</summary>
public struct WallUnit
{
    /// <summary>Seconds that supplies last, until the defender's next request.</summary>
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
    /// <summary>The chance of a critical hit, from 0 to 1.</summary>
    public float probability;

    /// <summary>A critical hit adds the ordinary damage of one second plus this many.</summary>
    public float hit;
}

/// <summary>Marks a defender, enemy, shot or piece of loot that is finished. The views then destroy the entity.</summary>
public struct Dead;

/// <summary>The defender turns yellow, then red, when these fractions of the waiting time are left.</summary>
public struct EfficiencyLimits
{
    public static readonly EfficiencyLimits Thirds = new() { upperBound = 0.66f, lowerBound = 0.33f };

    public float upperBound, lowerBound;
}

/// <summary>The waiting time of the defender's request is about to start.</summary>
public struct UpdateTiming;

// What the defender asked for last, unless it was ammunition.

public struct RequiredHeal;

public struct RequiredWater;

public struct RequiredMagicHeal;

/// <summary>The defender needed first aid when the tower broke. He dies unless the magic wand repairs it in time.</summary>
public struct BlockComingBackDeadUnit
{
    /// <summary>The battle time at which he dies.</summary>
    public double until;
}

/// <summary>The defender leaves the broken tower, unless the magic wand repairs it in time.</summary>
public struct BlockComingBackMoveUnit
{
    /// <summary>The battle time at which he leaves.</summary>
    public double until;
}
