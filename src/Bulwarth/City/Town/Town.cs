/*
 * Puts together the whole town for the castle in the save: sky and landscape first, then
 * buildings, dwellers, bushes and weather, from back to front. Building wraps the walls of each
 * house with its roof, moving parts, position and answer to a tap; the answers of tent and mine
 * also start SpinWheel and RollTrolley. After construction, the owner uses HasFreeSpin to draw
 * attention to the tent, and Welcome to make the dwellers jump.
 */
using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City;

/// <summary>The scenery of the town. Its buildings, people and most animals react to a tap.</summary>
internal sealed partial class Town : SceneObject
{
    private static readonly Effect glints = new(Sprites.Effects.Spark)
    {
        Rate = 0.9f, Loops = true, Area = new Vector2(26, 8),
        Life = (0.7f, 1.1f), Turn = (-20, 20), Spin = (30, 70),
        Size = (0.6f, 1), SizeOverLife = [0, 1, 0],
    };

    private readonly BattleSaveState save;
    private readonly TownLook look;
    private readonly Picture wheel = Put(Sprites.City.Buildings.FortuneWheel, 0, 0);
    /// <summary>
    /// Rocks the object around the wheel, not the wheel itself, so that it doesn't interfere with
    /// the rotation that SpinWheel animates.
    /// </summary>
    private readonly Swaying wobble = new(16, 1.2f) { Enabled = false };
    private readonly Rays shine = new(170, 0.7f) { Active = false };

    public Town(BattleSaveState save)
    {
        // These three must be set before Children, since Building reads save and look, and
        // Dwellers reads Castle.
        this.save = save;
        Castle = save.Castle;
        look = new TownLook(Castle);
        // The shine lies behind the tent as a separate object, so it needs a position controller
        // of its own to stay with it.
        shine.AddComponent(new BuildingPositionController(save, TownPlan.Tent) { Offset = new Vector2(0, 27) });
        Children =
        [
            new Backdrop
            {
                Children =
                [
                    new Horizon(look.Around.Above, look.Around.Below),
                    Stretched(look.Sky, 245, 130),
                    Put(Sprites.City.Scenery.Sun, 140, 359, 3),
                    .. Across(look.Hills),
                    .. Across(look.TownWall),
                    .. Across(look.Ground),
                ],
            },
            Cloud(Sprites.City.Scenery.Cloud, 212, 321, 2.2f),
            Cloud(Sprites.City.Scenery.Cloud, 545, 323, 2.2f),
            Cloud(Sprites.City.Scenery.Cloud, -160, 330, 2.2f),
            Cloud(Sprites.City.Scenery.Cloud, 880, 312, 2.2f),
            Bird(308, 326, 0), Bird(328, 318, 0.3f), Bird(290, 316, 0.6f),
            Gate = Building(TownPlan.Gate, new Ticklish(Sounds.HandOver),
                Put(look.Gate, 0, 0)),
            TownHall = Building(TownPlan.TownHall, new Ticklish(Sounds.TownBell),
                Put(look.TownHall, 0, 0)),
            Barracks = Building(TownPlan.Barracks, new Ticklish(Sounds.HandOver),
                Put(look.Barracks, 0, 0)),
            Mine = Building(TownPlan.Mine, new Ticklish(Sounds.HandOver, RollTrolley),
                Put(look.Mine, 0, 0),
                new Particles(glints) { Position = new Vector2(3, 20) }),
            shine,
            Tent = Building(TownPlan.Tent, new Ticklish(Sounds.WheelOfFortune, SpinWheel),
                Put(look.FortuneTent, 0, 0),
                new SceneObject { Position = new Vector2(0, 16), Children = [wheel], Components = [wobble] },
                Put(Sprites.City.Buildings.FortunePointer, 0, 41)),
            .. Dwellers(),
            .. Across(look.Around.Bushes), new Hedge(look.Around.Bushes, -Hedge.Pitch),
            Weather.Over(Castle),
        ];
    }

    /// <summary>
    /// Read once. A castle chosen later moves the buildings but doesn't change this value or the
    /// pictures.
    /// </summary>
    public int Castle { get; }

    public House Gate { get; }

    public House TownHall { get; }

    public House Barracks { get; }

    public House Mine { get; }

    public House Tent { get; }

    /// <summary>Makes the tent shine and its wheel rock.</summary>
    public bool HasFreeSpin
    {
        set => shine.Active = wobble.Enabled = value;
    }

    /// <summary>Everybody jumps for joy, one after the other, when the player has won.</summary>
    public void Welcome()
    {
        const float CurtainSeconds = 0.5f, Between = 0.11f;

        var seconds = CurtainSeconds;
        // The answer of a building sits on its House, which is no Picture, so only creatures jump.
        // The first starts after 0.5 + 0.11 = 0.61 seconds, the second after 0.72.
        foreach (var creature in All<Ticklish>().Where(static one => one.Object is Picture))
            this.Later(seconds += Between, creature.Jump);
    }

    /// <summary>
    /// The sprite of the walls is the key to roof and moving parts, so it must come from look;
    /// MovingOn returns nothing for an unknown one.
    /// </summary>
    private House Building(Vector2[] coordinates, Ticklish answer, Picture walls, params SceneObject[] details)
    {
        walls.IsHitTarget = true;
        return new House(walls)
        {
            Children = [walls, Put(look.RoofOf(walls.Sprite), 0, 0), .. look.MovingOn(walls.Sprite), .. details],
            Components = [new BuildingPositionController(save, coordinates), new Bouncing(0, 0.04f), answer],
        };
    }

    private void SpinWheel()
    {
        const int Turns = 2;
        // Ends a spin still under way, so that quick taps don't leave two tweens turning the
        // wheel. The new target counts from the current rotation: from 0 it is -720.
        wheel.KillTweens();
        wheel.TurnTo(wheel.Rotation - 360 * Turns, 1.9f).With(Ease.OutCubic);
    }

    private void RollTrolley()
    {
        // MovingOn puts the trolley into the mine of every town; First would throw without it.
        var trolley = Mine.All<Picture>().First(static part => part.Sprite == Sprites.City.Buildings.Trolley);
        trolley.KillTweens();
        // Back to the resting place that TownLook gives it, or a tap during a slide would start
        // from wherever the trolley was.
        trolley.Position = trolley.Position with { X = 3 };
        trolley.SlideToX(9, 0.16f).With(Ease.OutQuad).Repeat(2, swings: true);
    }
}
