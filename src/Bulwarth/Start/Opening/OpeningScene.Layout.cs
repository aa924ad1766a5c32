/*
 * Lays out the opening scene in its constructor, from the still backdrop at the back to the
 * thickets in front. The static helpers turn coordinates into pictures, banners, lookouts and
 * confetti, and most of the scene is symmetric about x = 333. The constructor also keeps the
 * objects that the scene needs after it's built: pressing the button runs Cheer, which fires the
 * confetti, waves the title and then leaves.
 */
using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.Start.Opening;

public sealed partial class OpeningScene
{
    /// <summary>
    /// Created inside the picture's list so that it gets its place in the drawing order. Cheer
    /// makes it wave.
    /// </summary>
    private readonly GameTitle title;
    private readonly Commandant commandant;
    /// <summary>
    /// Update watches its state to notice when the pointer arrives, and TellToWait puts the spinner
    /// on it.
    /// </summary>
    private readonly BattleButton toBattle;
    /// <summary>
    /// Two mirrored pairs around x = 333: 232 and 434 are both 101 away, 110 and 556 both 223.
    /// Their directions mirror around 90 in the same way, 72 with 108 and 62 with 118. To move one,
    /// move its partner too.
    /// </summary>
    private readonly Particles[] confetti =
        [Confetti(232, 150, 72), Confetti(434, 150, 108), Confetti(110, 190, 62), Confetti(556, 190, 118)];

    /// <param name="leave">Where the player goes to battle.</param>
    public OpeningScene(Action leave)
    {
        // Only stored here. Cheer passes it to a timer, so it runs 0.4 seconds after the button is
        // pressed.
        this.leave = leave;
        AddComponent(new AudioController(Sounds.Music.Opening));
        // Listed from back to front, so the merlons hide the commandant's feet and the confetti
        // flies before the title. Moving parts of buildings are separate from the backdrop and
        // must match it by hand: the clock hands share x = 222 and scale 0.82 with the town hall,
        // and the sails share x = 21 with the windmill. Moving a building means moving its parts
        // here as well.
        SceneObject[] picture =
        [
            Landscape(),
            Cloud(Sprites.Opening.Cloud, 90, 305, 3.2f),
            Cloud(Sprites.Opening.CloudSmall, 470, 317, 2.2f),
            Cloud(Sprites.Opening.Cloud, 640, 279, 3.2f),
            Cloud(Sprites.Opening.CloudSmall, 196, 274, 2.2f),
            Cloud(Sprites.Opening.Cloud, -260, 292, 3.2f),
            Cloud(Sprites.Opening.CloudSmall, 900, 268, 2.2f),
            Bird(250, 268, 0), Bird(228, 275, 0.13f), Bird(216, 262, 0.3f),

            Put(Sprites.Opening.Sails, 21, 202, habit: new Turning(-24)),
            Put(Sprites.City.Buildings.ClockHands.Minute, 222, 199, 0.82f, habit: new Turning(-2)),
            Put(Sprites.City.Buildings.ClockHands.Hour, 222, 199, 0.82f),
            Flag(Sprites.City.Buildings.Flags.Red, 223, 250, 0.8f),
            Flag(Sprites.City.Buildings.Flags.Gold, 453, 192, 0.7f),
            Flag(Sprites.City.Buildings.Flags.Red, -14, 196, 0.6f),
            Flag(Sprites.City.Buildings.Flags.Red, 56, 196, 0.6f),
            Flag(Sprites.City.Buildings.Flags.Red, 630, 190, 0.7f),
            new Smoke { Position = new Vector2(192, 178) },
            new Smoke { Position = new Vector2(668, 165) },

            .. Banner(Sprites.Opening.BannerBlue, -30, 117), .. Banner(Sprites.Opening.BannerBlue, 697, 117),
            .. Lookout(110, looksLeft: true), .. Lookout(556, looksLeft: false),
            Put(Sprites.City.People.Merchant, 178, 36, habit: new Bouncing(0.1f)),
            Put(Sprites.City.People.Child, 158, 28, habit: new Bouncing(0)),
            Put(Sprites.City.Scenery.Sheep, 494, 30, habit: new Bouncing(0.05f)),
            Put(Sprites.City.Scenery.Sheep, 634, 44, mirrored: true, habit: new Bouncing(0.16f)),

            commandant = new Commandant { Position = new Vector2(333, 127) },
            Put(Sprites.Opening.Merlons, 333, 125),
            .. Banner(Sprites.Opening.BannerRed, 231, 92), .. Banner(Sprites.Opening.BannerRed, 435, 92),
            Put(Sprites.Opening.Chain, 270, 111), Put(Sprites.Opening.Chain, 396, 111),
            toBattle = new BattleButton(Cheer) { Words = Texts.OpeningPlay, Position = new Vector2(333, 48) },
            title = new GameTitle { Position = new Vector2(333, 295) },
            .. confetti,
            Thicket(6, 12), Thicket(-126, 22), Thicket(-270, 10),
            Thicket(662, 10, mirrored: true), Thicket(792, 20, mirrored: true), Thicket(930, 12, mirrored: true),
        ];
        // Directly on the canvas, pictures would be placed from its middle.
        Children = [new SceneObject { Children = picture }, new SettingsButton()];
    }

    /// <summary>The parts that never move.</summary>
    private static Backdrop Landscape() => new()
    {
        Children =
        [
            new Horizon(above: Color.Hex(0x3FA4DE), below: Color.Hex(0x659E45)),
            Stretched(Sprites.Opening.Sky, 125, 500),
            Put(Sprites.Opening.Sun, 333, 203, 3.4f),
            Put(Sprites.Opening.Rays, 333, 203, 7),
            .. Repeated(Sprites.Opening.Mountains, 420, -120, 179),
            .. Repeated(Sprites.Opening.HillsFar, 380, -40, 163),
            Put(Sprites.Opening.Windmill, 21, 169),
            .. Repeated(Sprites.Opening.Hills, 400, -60, 153),
            Put(Sprites.City.Buildings.TownHall, 222, 125, 0.82f),
            Put(Sprites.City.Buildings.FortuneTent, 452, 125, 0.85f),
            Put(Sprites.City.Buildings.Gate, 20, 113, 0.8f),
            Put(Sprites.City.Buildings.Barracks, 640, 117, 0.8f),
            Stretched(Sprites.Opening.Mist, 115, 70),
            .. Repeated(Sprites.Opening.Wall, 200, -67, 135),
            Put(Sprites.Opening.Ivy, 185, 133), Put(Sprites.Opening.IvyLong, 30, 133),
            Put(Sprites.Opening.Ivy, 488, 133, mirrored: true), Put(Sprites.Opening.IvyLong, 640, 133),
            .. Repeated(Sprites.Opening.Meadow, 400, 0, 57),
            Put(Sprites.Opening.Tower, 110, 185), Put(Sprites.Opening.Tower, 556, 185),
            Put(Sprites.Opening.Bastion, 333, 125),
        ],
    };

    /// <summary>
    /// Thickets right of the middle are passed as mirrored, so that the two sides frame the
    /// picture.
    /// </summary>
    private static Picture Thicket(float x, float y, bool mirrored = false) =>
        Put(Sprites.Opening.Thicket, x, y, mirrored: mirrored, habit: new Drifting(3, 11));

    /// <summary>
    /// Static because the confetti field's initializer calls it, and an initializer can't use
    /// instance methods.
    /// </summary>
    private static Particles Confetti(float x, float y, float direction) =>
        new(Effects.Confetti) { Position = new Vector2(x, y), Direction = direction };

    /// <summary>Side by side over the whole width of the widest window; one of them begins at <paramref name="x"/>.</summary>
    private static SceneObject[] Repeated(SpriteId sprite, float width, float x, float y) =>
        [.. Enumerable.Range(-3, 10).Select(i => Put(sprite, x + i * width, y))];

    /// <summary>
    /// The rod comes after the cloth, to cover its upper edge. The remainder of x varies the pace
    /// slightly: x = -30 gives 0.34 and x = 697 gives 0.36, so the blue banners drift out of step.
    /// </summary>
    private static SceneObject[] Banner(SpriteId cloth, float x, float y) =>
    [
        new Cloth(cloth) { Position = new Vector2(x, y), IsBanner = true, Swing = 0.05f, Pace = 0.34f + x % 5 * 0.01f },
        Put(Sprites.Opening.Rod, x, y),
    ];

    /// <summary>
    /// Everything is placed relative to the tower's x: for 110 the flag is at 135 and the archer at
    /// 106. The tower's front is last so that the archer stands behind it. Landscape places the
    /// matching towers at 110 and 556.
    /// </summary>
    private static SceneObject[] Lookout(float x, bool looksLeft) =>
    [
        Flag(Sprites.Opening.FlagRed, x + 25, 244, 0.9f),
        new Figure(Figures.Archer) { Position = new Vector2(x - 4, 186), FacesLeft = looksLeft },
        Put(Sprites.Opening.TowerFront, x, 185),
    ];
}
