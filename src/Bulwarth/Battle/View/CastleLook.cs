using System.Numerics;
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Sound;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>
/// What a castle has of its own. The folders of all castles have the same pictures in them, with the same outlines: whatever
/// stands, hangs or burns on a tower fits everywhere.
/// </summary>
public sealed class CastleLook(int castle)
{
    private static readonly Color unseen = Color.White.WithAlpha(0);

    private static readonly Effect snow = new(Sprites.Castle2.Flake)
    {
        Rate = 5, Loops = true, Area = new Vector2(830, DeviceScreen.UnitsHigh),
        Life = (5, 8), Speed = (14, 26), Direction = 262, Spread = 20, Sway = 9, Turn = (0, 360), Spin = (-40, 40),
        Size = (0.5f, 1), ColorOverLife = [unseen, Color.White, Color.White, unseen],
    };

    private static readonly Effect sand = new(Sprites.Castle3.Gust)
    {
        Rate = 2, Loops = true, Area = new Vector2(830, DeviceScreen.UnitsHigh - 60),
        Life = (2.5f, 4), Speed = (50, 100), Direction = 2, Spread = 6,
        Size = (0.6f, 1.2f), ColorOverLife = [unseen, Color.White, unseen],
    };

    public readonly SpriteId
        Sky = Own(castle, "sky"), Hills = Own(castle, "hills"), Ground = Own(castle, "ground"), Yard = Own(castle, "yard"),
        WallLower = Own(castle, "wall-lower"), WallRear = Own(castle, "wall-rear"), Battlement = Own(castle, "battlement");

    public readonly SpriteId
        Site = Own(castle, "towers/site"), Standing = Own(castle, "towers/standing"), Burnt = Own(castle, "towers/burnt"),
        Collapsing = Own(castle, "towers/collapsing"), Ruin = Own(castle, "towers/ruin"), Repair = Own(castle, "towers/repair"),
        Banner = Own(castle, "towers/banner");

    public readonly SpriteId
        Arrow = Own(castle, "shots/arrow"), Knife = Own(castle, "shots/knife"),
        Bolt = Own(castle, "shots/bolt"), BoltTrail = Own(castle, "shots/bolt-trail"),
        EnemyShot = Own(castle, "shots/enemy"), EnemyTrail = Own(castle, "shots/enemy-trail");

    /// <summary>The enemies of the second castle shoot with magic.</summary>
    public readonly SoundId EnemyShotSound = castle == 2 ? Sounds.MagicBolt : Sounds.EnemyArrow;

    /// <summary>What is in the air.</summary>
    public readonly Effect? Weather = castle switch { 2 => snow, 3 => sand, _ => null };

    /// <summary>What lies on the roof of a building; nothing at most castles.</summary>
    public SpriteId RoofOf(BuildingType building) =>
        castle == 2 ? Own(castle, $"roofs/{building.ToString().ToLowerInvariant()}") : SpriteId.None;

    private static SpriteId Own(int castle, string picture) => new($"castle-{castle}/{picture}");
}
