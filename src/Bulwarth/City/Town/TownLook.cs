using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City;

/// <summary>The pictures of a castle's town and of the landscape around it.</summary>
public sealed class TownLook(int castle)
{
    public readonly SpriteId
        Sky = Own(castle, "sky"), Hills = Own(castle, "hills"), TownWall = Own(castle, "town-wall"),
        Ground = Own(castle, "ground");

    public readonly SpriteId
        Barracks = Own(castle, "buildings/barracks"), FortuneTent = Own(castle, "buildings/fortune-tent"),
        Gate = Own(castle, "buildings/gate"), Mine = Own(castle, "buildings/mine"), TownHall = Own(castle, "buildings/town-hall");

    public readonly SpriteId FortuneBooth = new($"fair-{castle}/booth");

    public readonly SpriteId Flag = Own(castle, "flag"), TentFlag = Own(castle, "tent-flag");

    /// <summary>The landscapes behind the commandant's tent, and behind the buildings on other screens.</summary>
    public readonly SpriteId Outlook = Own(castle, "outlook"), GateView = Own(castle, "gate-view");

    public readonly Surroundings Around = new(castle);

    /// <summary>The snow on a building's roof; none at most castles.</summary>
    public SpriteId RoofOf(SpriteId building) =>
        castle == 2 ? Own(castle, $"roofs/{Path.GetFileName(building.Name)}") : SpriteId.None;

    /// <summary>A whole building, placed by the point on which it stands.</summary>
    internal Widget Build(SpriteId building, float x, float y, float scale = 1) =>
        Group(x, y, scale, [.. PaintedOn(building), .. MovingOn(building)]);

    /// <summary>A building's walls and roof.</summary>
    internal SceneObject[] PaintedOn(SpriteId building) => [Put(building, 0, 0), Put(RoofOf(building), 0, 0)];

    /// <summary>A building's flags, clock hands and the like.</summary>
    internal SceneObject[] MovingOn(SpriteId building) =>
        building == Gate ? [Flag(Flag, -43, 104, 0.72f), Flag(Flag, 45, 104, 0.72f)]
        : building == Barracks ? [Flag(Flag, -13, 91, 0.85f)]
        : building == FortuneTent ? [Flag(TentFlag, 1, 79, 0.8f)]
        : building == Mine ? [Put(Sprites.City.Buildings.Trolley, 3, -10)]
        : building == TownHall ?
        [
            Put(Sprites.City.Buildings.ClockHands.Minute, 0, 90, habit: new Turning(-2)),
            Put(Sprites.City.Buildings.ClockHands.Hour, 0, 90),
            Flag(Flag, 1, 152, 0.95f),
        ]
        : [];

    private static SpriteId Own(int castle, string picture) => new($"town-{castle}/{picture}");
}
