/*
 * Builds the picture of one castle, which OpeningScene puts behind its button and title. The
 * constructor stacks the children from back to front: a still backdrop, then what moves, then the
 * thickets, hedge and weather. Buildings come from TownLook in two halves, still and moving, and
 * Houses places both halves alike. Castle chooses the horizon, the archers' skin and the folder
 * that Own reads, so another castle needs a new object.
 */
using Tarrowind.Bulwarth.City;
using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>A castle at peace, with its town behind the wall.</summary>
internal sealed class LoadingControllerCastle : SceneObject
{
    /// <summary>
    /// Landscape and Houses read this while the children are being created, so it must be set
    /// before them.
    /// </summary>
    private readonly TownLook town;

    public LoadingControllerCastle(int castle)
    {
        // Castle comes first because Own and Landscape use it as soon as the list below is
        // evaluated. Set later, it would still be 0 and the paths would begin with "town-0".
        Castle = castle;
        town = new TownLook(castle);
        // The order decides what covers what. The merlons follow the commandant so that he stands
        // behind them, and the moving halves of the houses follow the backdrop that holds their
        // still halves.
        Children =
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
            .. Houses(town.MovingOn),
            new Smoke { Position = new Vector2(192, 178) },
            new Smoke { Position = new Vector2(668, 165) },

            .. Banner(Sprites.Opening.BannerBlue, -30, 117), .. Banner(Sprites.Opening.BannerBlue, 697, 117),
            .. Lookout(110, looksLeft: true), .. Lookout(556, looksLeft: false),
            Put(Sprites.City.People.Merchant, 178, 36, habit: new Bouncing(0.1f)),
            Put(Sprites.City.People.Child, 158, 28, habit: new Bouncing(0)),
            Put(Sprites.City.Scenery.Sheep, 494, 30, habit: new Bouncing(0.05f)),
            Put(Sprites.City.Scenery.Sheep, 634, 44, mirrored: true, habit: new Bouncing(0.16f)),

            Commandant = new Commandant { Position = new Vector2(333, 127) },
            Put(Own("merlons"), 333, 125),
            .. Banner(Sprites.Opening.BannerRed, 231, 92), .. Banner(Sprites.Opening.BannerRed, 435, 92),
            Thicket(6, 12), Thicket(-126, 22), Thicket(-270, 10),
            Thicket(662, 10, mirrored: true), Thicket(792, 20, mirrored: true), Thicket(930, 12, mirrored: true),
            new Hedge(town.Around.Bushes, -Hedge.Pitch),
            Weather.Over(castle),
        ];
    }

    /// <summary>
    /// OpeningScene.Show compares this with the castle it's asked for, and keeps the picture if
    /// they are equal.
    /// </summary>
    public int Castle { get; }

    /// <summary>
    /// Belongs to this picture and goes with it when OpeningScene changes castles, so reach him
    /// through the current picture instead of keeping a reference.
    /// </summary>
    public Commandant Commandant { get; }

    /// <summary>The parts that never move.</summary>
    private Backdrop Landscape() => new()
    {
        Children =
        [
            Castle switch
            {
                2 => new Horizon(above: Color.Hex(0x6FA3D6), below: Color.Hex(0xCFDCE9)),
                3 => new Horizon(above: Color.Hex(0xF0A074), below: Color.Hex(0xD9A56C)),
                _ => new Horizon(above: Color.Hex(0x3FA4DE), below: Color.Hex(0x659E45)),
            },
            Stretched(Own("sky"), 125, 500),
            Put(Sprites.Opening.Sun, 333, 203, 3.4f),
            Put(Sprites.Opening.Rays, 333, 203, 7),
            .. Repeated("mountains", 420, -120, 179),
            .. Repeated("hills-far", 380, -40, 163),
            Put(Own("windmill"), 21, 169),
            .. Repeated("hills", 400, -60, 153),
            .. Houses(town.PaintedOn),
            Stretched(Sprites.Opening.Mist, 115, 70),
            .. Repeated("wall", 200, -67, 135),
            Put(Own("ivy"), 185, 133), Put(Own("ivy-long"), 30, 133),
            Put(Own("ivy"), 488, 133, mirrored: true), Put(Own("ivy-long"), 640, 133),
            .. Repeated("meadow", 400, 0, 57),
            Put(Own("tower"), 110, 185), Put(Own("tower"), 556, 185),
            Put(Own("bastion"), 333, 125),
        ],
    };

    /// <param name="paint">Returns either the still or the moving parts of a building.</param>
    private Widget[] Houses(Func<SpriteId, SceneObject[]> paint) =>
    [
        Group(222, 125, 0.82f, paint(town.TownHall)),
        Group(452, 125, 0.85f, paint(town.FortuneTent)),
        Group(20, 113, 0.8f, paint(town.Gate)),
        Group(640, 117, 0.8f, paint(town.Barracks)),
    ];

    private Picture Thicket(float x, float y, bool mirrored = false) =>
        Put(Own("thicket"), x, y, mirrored: mirrored, habit: new Drifting(3, 11));

    /// <summary>Repeats the picture side by side across the widest window. One copy begins at <paramref name="x"/>.</summary>
    private SceneObject[] Repeated(string picture, float width, float x, float y) =>
        [.. Enumerable.Range(-3, 10).Select(i => Put(Own(picture), x + i * width, y))];

    /// <summary>
    /// The front of the tower comes last, to cover the archer's lower part. The backdrop has the
    /// tower itself at the same x, 110 or 556, so move both together.
    /// </summary>
    private SceneObject[] Lookout(float x, bool looksLeft) =>
    [
        Flag(Sprites.Opening.FlagRed, x + 25, 230, 0.9f),
        new Figure(Figures.Archer) { Position = new Vector2(x - 4, 186), FacesLeft = looksLeft, Skin = $"{Castle}" },
        Put(Own("tower-front"), x, 185),
    ];

    /// <summary>
    /// The pace depends on x, so that banners of a pair don't swing in step: 231 % 5 is 1 and gives
    /// 0.35, while 435 % 5 is 0 and gives 0.34.
    /// </summary>
    private static SceneObject[] Banner(SpriteId cloth, float x, float y) =>
    [
        new Cloth(cloth) { Position = new Vector2(x, y), IsBanner = true, Swing = 0.05f, Pace = 0.34f + x % 5 * 0.01f },
        Put(Sprites.Opening.Rod, x, y),
    ];

    /// <summary>
    /// For castle 2, "sky" becomes "town-2/opening/sky". Each castle's folder therefore needs a
    /// picture for every name used in this class.
    /// </summary>
    private SpriteId Own(string picture) => new($"town-{Castle}/opening/{picture}");
}
