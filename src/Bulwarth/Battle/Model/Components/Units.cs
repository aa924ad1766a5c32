namespace Tarrowind.Bulwarth.Battle.Model.Components.Units;

/// <summary>A defender.</summary>
public struct WallUnit
{
    /// <summary>Seconds between two of its requests.</summary>
    public float minAttackDuration, maxAttackDuration;
}

public struct Target
{
    public Entity targetEntity;
}

/// <summary>The defender shoots now. Added by the view, in the middle of the attack animation.</summary>
public struct CreateShot;

/// <summary>Its shot is in the air.</summary>
public struct HasShot
{
    public Entity shot;
}

public struct CriticalHit
{
    /// <summary>From 0 to 1.</summary>
    public float probability;

    /// <summary>A critical hit does the ordinary damage of this many seconds and one more on top.</summary>
    public float hit;
}

/// <summary>A defender, enemy, shot or piece of loot that is over. Its view removes it.</summary>
public struct Dead;

/// <summary>Shares of the waiting time that are left when the defender turns yellow and red.</summary>
public struct EfficiencyLimits
{
    public static readonly EfficiencyLimits Thirds = new() { upperBound = 0.66f, lowerBound = 0.33f };

    public float upperBound, lowerBound;
}

/// <summary>Has asked for something: its waiting time is to begin.</summary>
public struct UpdateTiming;

// What it asked for last, unless it was ammunition.

public struct RequiredHeal;

public struct RequiredWater;

public struct RequiredMagicHeal;

/// <summary>Its tower broke while it needed first aid: it will die, unless the magic wand mends the tower in time.</summary>
public struct BlockComingBackDeadUnit
{
    /// <summary>Battle time.</summary>
    public double until;
}

/// <summary>Its tower broke: it will leave, unless the magic wand mends the tower in time.</summary>
public struct BlockComingBackMoveUnit
{
    /// <summary>Battle time.</summary>
    public double until;
}
