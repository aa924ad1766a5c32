using Tarrowind.Bulwarth.City.Controller.Map;
using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>The map on which the player chooses the castle to defend, and sees the gold in all their mines.</summary>
public sealed class MapAlertController : Screen
{
    private const float UnrollSeconds = 0.45f, RolledWidth = 60, OpenWidth = 615;

    /// <summary>Pictures and positions of the castles, in their order.</summary>
    private static readonly (SpriteId Picture, Vector2 Place)[] sites =
    [
        (Sprites.Map.Castle1, new(134, 159)), (Sprites.Map.Castle2, new(336, 207)), (Sprites.Map.Castle3, new(536, 159)),
    ];

    private readonly WorldManagers world;
    private readonly Action<int> showMine;
    private readonly Widget unrolled;

    /// <summary>Covers the pale road to the third castle with a red one once that castle is open.</summary>
    private readonly Picture road = Put(Sprites.Map.Road, 0, DeviceScreen.UnitsHigh);

    private readonly Picture leftRoll = Put(Sprites.Map.Roll, 0, 187.5f), rightRoll = Put(Sprites.Map.Roll, 0, 187.5f);

    /// <param name="showMine">Shows the mine of a castle.</param>
    public MapAlertController(WorldManagers world, Action<int> showMine)
    {
        this.world = world;
        this.showMine = showMine;
        Castles = [.. world.Config.collections.castles.Where(static castle => castle.Id <= sites.Length).Select(CreateCastle)];
        var land = new SceneObject
        {
            Children =
            [
                Put(Sprites.Map.Parchment, 0, DeviceScreen.UnitsHigh),
                road,
                new SceneObject
                {
                    Position = new Vector2(356, 37), Components = [new Drifting(12, 11)],
                    Children = [Put(Sprites.Map.Boat, 0, 0, habit: new Swaying(5, 2.6f))],
                },
                .. Castles,
            ],
        };
        // The window between the rolls grows to both sides, while the land stays where it is.
        unrolled = new Widget { Height = DeviceScreen.UnitsHigh, Clips = true };
        unrolled.Add(new Widget { Size = new Vector2(DeviceScreen.UnitsWide, DeviceScreen.UnitsHigh), Children = [land] });
        var room = new Room(Texts.MapTitle, Hide, [unrolled, leftRoll, rightRoll]);
        room.Ribbon.At(333.5f, 348);
        Content = room;
    }

    public override ScreenType Type => ScreenType.Map;

    public IReadOnlyList<MapCastleController> Castles { get; }

    public override void Show()
    {
        foreach (var castle in Castles)
            castle.UpdateView();
        road.Active = world.Battles.IsOpen(3, world.Config);
        base.Show();
        Unroll(RolledWidth);
        unrolled.KillTweens();
        unrolled.Change(() => unrolled.Width, Unroll, OpenWidth, UnrollSeconds).With(Ease.OutCubic);
    }

    /// <summary>Takes the player to that castle's town.</summary>
    public void Choose(int castle)
    {
        if (castle != world.Battles.Castle)
        {
            world.Battles.Castle = castle;
            world.Saves.Save(SavePriority.Default);
            Stage.Sound.Play(Sounds.TownBell);
        }

        Hide();
    }

    private MapCastleController CreateCastle(CastleBase castle)
    {
        var (picture, place) = sites[castle.Id - 1];
        return new MapCastleController(world, castle, picture, () => Choose(castle.Id), () => TakeGold(castle.Id))
        {
            Position = place,
        };
    }

    private void TakeGold(int castle)
    {
        Hide();
        showMine(castle);
    }

    private void Unroll(float width)
    {
        unrolled.Width = width;
        leftRoll.Position = leftRoll.Position with { X = -width / 2 };
        rightRoll.Position = rightRoll.Position with { X = width / 2 };
    }
}
