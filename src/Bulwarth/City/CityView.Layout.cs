/*
 * Builds the whole picture of the town once, in the constructor: a group of scenery, the four
 * counters and the two buttons. The castle number in the save chooses the look, which has to be
 * set first because the wide layers and the roofs are taken from it. Small helpers make the parts:
 * Across extends a layer to both sides, Building and Living let things answer a tap, Counter and
 * Receive prepare the plates. The same plates go to the controllers and into the child list, so
 * what a controller changes is what the player sees.
 */
using System.Numerics;
using Tarrowind.Bulwarth.Audio;
using Tarrowind.Bulwarth.City.UI.Controllers;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.Scenery;
using Tarrowind.Bulwarth.UI;
using Tarrowind.Bulwarth.UI.Drops;
using Tarrowind.Bulwarth.World.Lives;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Sound;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Features.DropItemSystem.Fx;
using Tarrowind.GameCore.Ui.Kit;
using static Tarrowind.Bulwarth.Scenery.Props;

namespace Tarrowind.Bulwarth.City;

public sealed partial class CityView
{
    /// <summary>
    /// One shared description of the glitter at the mine; the Particles made from it in the
    /// constructor adds only a position. SizeOverLife runs from 0 to 1 and back to 0, so a spark
    /// grows out of nothing and shrinks away instead of popping in and out.
    /// </summary>
    private static readonly Effect glints = new(Sprites.Effects.Spark)
    {
        Rate = 0.9f, Loops = true, Area = new Vector2(26, 8),
        Life = (0.7f, 1.1f), Turn = (-20, 20), Spin = (30, 70),
        Size = (0.6f, 1), SizeOverLife = [0, 1, 0],
    };

    /// <summary>
    /// Placed relative to the building that holds it: the fortune tent stands at (290, 57), so the
    /// wheel's origin lies at (290, 73) in the town.
    /// </summary>
    private readonly Picture wheel = Put(Sprites.City.Buildings.FortuneWheel, 0, 16);
    /// <summary>
    /// Also relative to its building: with the mine at (165, 101) it rests at (168, 91) in the
    /// town.
    /// </summary>
    private readonly Picture trolley = Put(Sprites.City.Buildings.Trolley, 3, -10);

    /// <summary>
    /// From left to right: hearts, wave, gold, crystals.
    /// </summary>
    private readonly Plate[] counters;

    /// <param name="toBattle">The player wants to fight.</param>
    public CityView(IBattleSaveState save, IShoppingState shopping, LivesState lives, Action toBattle)
    {
        (this.toBattle, look) = (toBattle, new TownLook(save.Castle));
        var (hearts, wave) = (Counter(Sprites.Icons.Heart, 14, 112), Counter(Sprites.Icons.Flag, 140, 80));
        var (gold, crystals) = (Counter(Sprites.Icons.Gold, 412, 88), Counter(Sprites.Icons.Crystal, 520, 88));
        // Just the two currencies get a receiver for dropped items; hearts and wave change through
        // their controllers alone.
        Receive(gold, GameDropItemType.SoftCurrency);
        Receive(crystals, GameDropItemType.HardCurrency);
        // The castle's name appears from the second castle on, or once the level has run ahead of
        // the wave within the castle. Castle 1 with level 5 and castle wave 5 shows no name;
        // castle 1 with level 6 and castle wave 5 does.
        if (save.Castle > 1 || save.Level > save.CastleWave)
            wave.Add(NameOfCastle(save.Castle));
        counters = [hearts, wave, gold, crystals];
        Components =
        [
            new AudioController(Sounds.Music.City),
            new LivesCountController(hearts, lives),
            new LevelCountController(wave, save),
            new CurrencyController(gold, crystals, shopping),
            new TestAlretRate(),
        ];
        // The scenery is a single child and comes before the counters and buttons, so these lie
        // over it and stay where they are if the town as a whole is moved.
        Children =
        [
            new SceneObject
            {
                // The children are listed from far to near: sky, clouds, hills, wall and ground,
                // then the buildings with the people and animals around them, then the foreground
                // and the weather. Moving an entry changes what it covers, so a figure in front of
                // a house has to come after it.
                Name = "Town",
                Children =
                [
                    Stretched(look.Sky, 245, 130),
                    Put(Sprites.City.Scenery.Sun, 140, 359, 3),
                    Cloud(Sprites.City.Scenery.Cloud, 212, 321, 2.2f),
                    Cloud(Sprites.City.Scenery.Cloud, 545, 323, 2.2f),
                    Cloud(Sprites.City.Scenery.Cloud, -160, 330, 2.2f),
                    Cloud(Sprites.City.Scenery.Cloud, 880, 312, 2.2f),
                    Bird(308, 326, 0), Bird(328, 318, 0.3f), Bird(290, 316, 0.6f),
                    .. Across(look.Hills),
                    .. Across(look.TownWall),
                    .. Across(look.Ground),
                    new Smoke { Position = new Vector2(95, 204), Scale = new Vector2(0.6f) },
                    new Smoke { Position = new Vector2(416, 221), Scale = new Vector2(0.6f) },

                    Living(Put(Sprites.City.Scenery.Duck, 516, 130, habit: new Strolling(-34, -3, 11, 0)), Sounds.Duck),
                    Living(Put(Sprites.City.Scenery.Duck, 478, 124, 0.7f, mirrored: true, new Strolling(28, 4, 14, 0)), Sounds.Duck),
                    Building(505, 183, new Ticklish(Sounds.HandOver),
                        Put(Sprites.City.Buildings.Gate, 0, 0),
                        Flag(Sprites.City.Buildings.Flags.Red, -43, 104, 0.72f),
                        Flag(Sprites.City.Buildings.Flags.Red, 45, 104, 0.72f)),
                    Living(Put(Sprites.City.People.Guard, 456, 173, habit: new Swaying(1.5f, 4)), Sounds.Greeting),
                    Living(Put(Sprites.City.People.Guard, 556, 173, habit: new Swaying(1.5f, 4)), Sounds.Greeting),
                    Building(250, 175, new Ticklish(Sounds.TownBell),
                        Put(Sprites.City.Buildings.TownHall, 0, 0),
                        Put(Sprites.City.Buildings.ClockHands.Minute, 0, 90, habit: new Turning(-2)),
                        Put(Sprites.City.Buildings.ClockHands.Hour, 0, 90),
                        Flag(Sprites.City.Buildings.Flags.Red, 1, 152, 0.95f)),
                    Living(Put(Sprites.City.People.Merchant, 222, 143, habit: new Strolling(72, 4, 9, 14)), Sounds.Greeting),
                    Building(372, 113, new Ticklish(Sounds.HandOver),
                        Put(Sprites.City.Buildings.Barracks, 0, 0),
                        Flag(Sprites.City.Buildings.Flags.Red, -13, 91, 0.85f)),
                    Living(Put(Sprites.City.People.Archer, 460, 91, habit: new Swaying(2, 3)), Sounds.Greeting),
                    Building(165, 101, new Ticklish(Sounds.HandOver, RollTrolley),
                        Put(Sprites.City.Buildings.Mine, 0, 0),
                        trolley,
                        new Particles(glints) { Position = new Vector2(3, 20) }),
                    Building(290, 57, new Ticklish(Sounds.WheelOfFortune, SpinWheel),
                        Put(Sprites.City.Buildings.FortuneTent, 0, 0),
                        Flag(Sprites.City.Buildings.Flags.Gold, 1, 79, 0.8f),
                        wheel,
                        Put(Sprites.City.Buildings.FortunePointer, 0, 41)),
                    Living(Put(Sprites.City.Scenery.Sheep, 462, 63, mirrored: true, habit: new Strolling(12, -2, 13, 4)), Sounds.Sheep),
                    Living(Put(Sprites.City.Scenery.Sheep, 430, 54, habit: new Strolling(-14, -3, 17, 5)), Sounds.Sheep),
                    Living(Put(Sprites.City.Scenery.Sheep, 408, 40, habit: new Strolling(-10, 2, 15, 4)), Sounds.Sheep),
                    Living(Put(Sprites.City.People.Child, 346, 53, habit: new Strolling(30, -9, 5, 8)), Sounds.Greeting),
                    .. Across(look.Foreground),
                    Weather.Over(save.Castle),
                ],
            },
            .. counters,
            SettingsButton.InTheCorner(),
            new BattleButton(Depart) { Anchor = Anchor.BottomLeft.Astride, Position = new Vector2(576, 46) },
        ];
    }

    /// <summary>
    /// A layer that begins in the upper left corner of the screen, and on both sides its mirror image for wider windows.
    /// </summary>
    private static SceneObject[] Across(SpriteId sprite)
    {
        // They reach a little under it, as edges are smooth.
        const float Left = -80, Right = 750, Seam = 1;
        // Mirroring at the left edge takes the origin from 0 to 2 * -80 = -160, and the seam moves
        // it to -159. At the right edge it is 2 * 750 - 1 = 1499. Each mirror image so overlaps
        // the middle picture by one unit, and the middle one comes last to cover both overlaps.
        return
        [
            Put(sprite, Left * 2 + Seam, DeviceScreen.UnitsHigh, mirrored: true),
            Put(sprite, Right * 2 - Seam, DeviceScreen.UnitsHigh, mirrored: true),
            Put(sprite, 0, DeviceScreen.UnitsHigh),
        ];
    }

    /// <summary>
    /// Wraps a house and its details in one object that carries the bounce and the answer to a tap,
    /// so roof, flags and details move together with the walls. The positions of the details count
    /// from the building's origin. It is not static because the roof comes from the look, which
    /// must already be set.
    /// </summary>
    private SceneObject Building(float x, float y, Ticklish answer, Picture house, params SceneObject[] details)
    {
        // The house is what catches the tap for the whole group; the roof and the details are
        // added without being made to take hits here.
        house.TakesHits = true;
        return new SceneObject
        {
            Position = new Vector2(x, y),
            Children = [house, Put(look.RoofOf(house.Sprite), 0, 0), .. details],
            Components = [new Bouncing(0, 0.04f), answer],
        };
    }

    /// <summary>
    /// Changes the picture it is given and returns that same one, so a call can stand directly in
    /// the child list. Unlike a building it needs no wrapper: the bounce and the voice sit on the
    /// picture itself.
    /// </summary>
    private static Picture Living(Picture being, SoundId voice)
    {
        being.TakesHits = true;
        being.AddComponent(new Bouncing(0));
        being.AddComponent(new Ticklish(voice));
        return being;
    }

    /// <summary>
    /// The widths leave room between neighbours: hearts run from 14 to 126 and the wave begins at
    /// 140; gold runs from 412 to 500 and crystals begin at 520. A wider plate needs the next one
    /// moved as well.
    /// </summary>
    private static Plate Counter(SpriteId icon, float x, float width) => new(icon)
    {
        Anchor = Anchor.TopLeft, Position = new Vector2(x, -10), Width = width,
    };

    /// <summary>
    /// Both components go on the icon and not on the plate, so the arrival of a drop and its
    /// scaling effect concern the icon alone, while the number beside it stays still.
    /// </summary>
    private static void Receive(Plate counter, GameDropItemType kind)
    {
        // The registration is bound to the icon being enabled, so a disabled counter does not
        // remain the receiver of its currency.
        counter.Icon.AddComponent(new GameDropItemReceiver(kind) { UnregisterOnDisable = true });
        counter.Icon.AddComponent(new DropReceiveScaleFx());
    }

    /// <summary>Of interest to those who know more than one.</summary>
    private static Pill NameOfCastle(int castle) => new(Theme.Outline.WithAlpha(0.6f))
    {
        Floating = true,
        Anchor = Anchor.Bottom,
        Position = new Vector2(-1, -15),
        Padding = new Borders(7, 1, 7, 1),
        Children = [new Label(Texts.CityCastle(castle)) { Style = Theme.Small }],
    };
}
