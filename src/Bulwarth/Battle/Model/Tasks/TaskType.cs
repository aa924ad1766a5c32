namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>What a wave may ask for besides holding the wall. Failing it loses the wave.</summary>
public enum TaskType
{
    TakeCoins = 0,
    TakeTrophy = 1,
    OneHand = 2,
    DontThrow = 3,
    NoDelay = 4,
    Tower = 5,
    AvoidYellow = 6,
    AvoidRed = 7,
    MaxYellow = 8,
    MaxRed = 9,
}
