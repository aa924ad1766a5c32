namespace Tarrowind.Bulwarth.City;

/// <summary>Where the buildings stand in each town. The town's ground is painted for these positions.</summary>
internal static class TownPlan
{
    public static readonly Vector2[] Gate = [new(505, 183), new(140, 195), new(333, 212)];
    public static readonly Vector2[] TownHall = [new(250, 175), new(325, 172), new(497, 160)];
    public static readonly Vector2[] Barracks = [new(372, 113), new(411, 62), new(137, 190)];
    public static readonly Vector2[] Mine = [new(165, 106), new(505, 205), new(415, 62)];
    public static readonly Vector2[] Tent = [new(290, 57), new(270, 52), new(135, 92)];
}
