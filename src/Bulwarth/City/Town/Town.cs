using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City;

/// <summary>The scenery of the town: houses, people and animals. All of them react to a tap.</summary>
internal sealed class Town : SceneObject
{
    private static readonly Effect glints = new(Sprites.Effects.Spark)
    {
        Rate = 0.9f, Loops = true, Area = new Vector2(26, 8),
        Life = (0.7f, 1.1f), Turn = (-20, 20), Spin = (30, 70),
        Size = (0.6f, 1), SizeOverLife = [0, 1, 0],
    };

    private readonly TownLook look;
    private readonly Picture wheel = Put(Sprites.City.Buildings.FortuneWheel, 0, 0);
    private readonly Swaying wobble = new(16, 1.2f) { Enabled = false };
    private readonly Rays shine = new(170, 0.7f) { Position = new Vector2(290, 84), Active = false };
    private readonly Picture trolley = Put(Sprites.City.Buildings.Trolley, 3, -10);

    public Town(int castle)
    {
        (Castle, look) = (castle, new TownLook(castle));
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
            new Smoke { Position = new Vector2(95, 204), Scale = new Vector2(0.6f) },
            new Smoke { Position = new Vector2(416, 221), Scale = new Vector2(0.6f) },

            Creature(Put(Sprites.City.Scenery.Duck, 516, 130, habit: new Strolling(-34, -3, 11, 0)), Sounds.Duck),
            Creature(Put(Sprites.City.Scenery.Duck, 478, 124, 0.7f, mirrored: true, new Strolling(28, 4, 14, 0)), Sounds.Duck),
            Gate = Building(505, 183, new Ticklish(Sounds.HandOver),
                Put(look.Gate, 0, 0),
                Flag(look.Flag, -43, 104, 0.72f),
                Flag(look.Flag, 45, 104, 0.72f)),
            Creature(Put(Sprites.City.People.Guard, 456, 173, habit: new Swaying(1.5f, 4)), Sounds.Greeting),
            Creature(Put(Sprites.City.People.Guard, 556, 173, habit: new Swaying(1.5f, 4)), Sounds.Greeting),
            TownHall = Building(250, 175, new Ticklish(Sounds.TownBell),
                Put(look.TownHall, 0, 0),
                Put(Sprites.City.Buildings.ClockHands.Minute, 0, 90, habit: new Turning(-2)),
                Put(Sprites.City.Buildings.ClockHands.Hour, 0, 90),
                Flag(look.Flag, 1, 152, 0.95f)),
            Creature(Put(Sprites.City.People.Merchant, 222, 143, habit: new Strolling(72, 4, 9, 14)), Sounds.Greeting),
            Barracks = Building(372, 113, new Ticklish(Sounds.HandOver),
                Put(look.Barracks, 0, 0),
                Flag(look.Flag, -13, 91, 0.85f)),
            Creature(Put(Sprites.City.People.Archer, 460, 91, habit: new Swaying(2, 3)), Sounds.Greeting),
            Mine = Building(165, 101, new Ticklish(Sounds.HandOver, RollTrolley),
                Put(look.Mine, 0, 0),
                trolley,
                new Particles(glints) { Position = new Vector2(3, 20) }),
            shine,
            Tent = Building(290, 57, new Ticklish(Sounds.WheelOfFortune, SpinWheel),
                Put(look.FortuneTent, 0, 0),
                Flag(look.TentFlag, 1, 79, 0.8f),
                new SceneObject { Position = new Vector2(0, 16), Children = [wheel], Components = [wobble] },
                Put(Sprites.City.Buildings.FortunePointer, 0, 41)),
            Creature(Put(Sprites.City.Scenery.Sheep, 462, 63, mirrored: true, habit: new Strolling(12, -2, 13, 4)), Sounds.Sheep),
            Creature(Put(Sprites.City.Scenery.Sheep, 430, 54, habit: new Strolling(-14, -3, 17, 5)), Sounds.Sheep),
            Creature(Put(Sprites.City.Scenery.Sheep, 408, 40, habit: new Strolling(-10, 2, 15, 4)), Sounds.Sheep),
            Creature(Put(Sprites.City.People.Child, 346, 53, habit: new Strolling(30, -9, 5, 8)), Sounds.Greeting),
            .. Across(look.Around.Bushes),
            Weather.Over(castle),
        ];
    }

    public int Castle { get; }

    public House Gate { get; }

    public House TownHall { get; }

    public House Barracks { get; }

    public House Mine { get; }

    public House Tent { get; }

    /// <summary>The tent shines and its wheel rocks.</summary>
    public bool HasFreeSpin
    {
        set => shine.Active = wobble.Enabled = value;
    }

    /// <summary>Everybody jumps for joy, one after the other, when the player has won.</summary>
    public void Welcome()
    {
        const float CurtainSeconds = 0.5f, Between = 0.11f;

        var seconds = CurtainSeconds;
        foreach (var creature in All<Ticklish>().Where(static one => one.Object is Picture))
            this.Later(seconds += Between, creature.Jump);
    }

    private House Building(float x, float y, Ticklish answer, Picture walls, params SceneObject[] details)
    {
        walls.TakesHits = true;
        return new House(walls)
        {
            Position = new Vector2(x, y),
            Children = [walls, Put(look.RoofOf(walls.Sprite), 0, 0), .. details],
            Components = [new Bouncing(0, 0.04f), answer],
        };
    }

    private static Picture Creature(Picture creature, SoundId voice)
    {
        creature.TakesHits = true;
        creature.AddComponent(new Bouncing(0));
        creature.AddComponent(new Ticklish(voice));
        return creature;
    }

    private void SpinWheel()
    {
        const int Turns = 2;
        wheel.KillTweens();
        wheel.TurnTo(wheel.Rotation - 360 * Turns, 1.9f).With(Ease.OutCubic);
    }

    private void RollTrolley()
    {
        trolley.KillTweens();
        trolley.Position = trolley.Position with { X = 3 };
        trolley.SlideToX(9, 0.16f).With(Ease.OutQuad).Repeat(2, swings: true);
    }
}
