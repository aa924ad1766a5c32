using Tarrowind.Content;
using Tarrowind.Engine.Drawing;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>
/// What is drawn anew for each castle. All castles have the same outlines, so whatever stands on them fits everywhere.
/// </summary>
public sealed record CastleLook
{
    private static readonly CastleLook[] castles =
    [
        new()
        {
            Sky = Sprites.Castle1.Sky, Hills = Sprites.Castle1.Hills, Ground = Sprites.Castle1.Ground, Yard = Sprites.Castle1.Yard,
            WallLower = Sprites.Castle1.WallLower, WallRear = Sprites.Castle1.WallRear, Battlement = Sprites.Castle1.Battlement,
            Site = Sprites.Castle1.Towers.Site, Standing = Sprites.Castle1.Towers.Standing, Burnt = Sprites.Castle1.Towers.Burnt,
            Collapsing = Sprites.Castle1.Towers.Collapsing, Ruin = Sprites.Castle1.Towers.Ruin, Repair = Sprites.Castle1.Towers.Repair,
            Banner = Sprites.Castle1.Towers.Banner,
            Arrow = Sprites.Castle1.Shots.Arrow, Knife = Sprites.Castle1.Shots.Knife,
            Bolt = Sprites.Castle1.Shots.Bolt, BoltTrail = Sprites.Castle1.Shots.BoltTrail,
        },
    ];

    public required SpriteId Sky { get; init; }

    public required SpriteId Hills { get; init; }

    public required SpriteId Ground { get; init; }

    public required SpriteId Yard { get; init; }

    public required SpriteId WallLower { get; init; }

    public required SpriteId WallRear { get; init; }

    public required SpriteId Battlement { get; init; }

    public required SpriteId Site { get; init; }

    public required SpriteId Standing { get; init; }

    public required SpriteId Burnt { get; init; }

    public required SpriteId Collapsing { get; init; }

    public required SpriteId Ruin { get; init; }

    public required SpriteId Repair { get; init; }

    /// <summary>On towers that favour nobody.</summary>
    public required SpriteId Banner { get; init; }

    public required SpriteId Arrow { get; init; }

    public required SpriteId Knife { get; init; }

    public required SpriteId Bolt { get; init; }

    public required SpriteId BoltTrail { get; init; }

    /// <summary>Castles that have no look of their own yet take the last one.</summary>
    public static CastleLook Of(int castle) => castles[Math.Min(castle, castles.Length) - 1];
}
