namespace Tarrowind.Bulwarth.Battle.Model.Components;

// Where things are and where they go. A place id is the id of a platform or building, 0 for the commandant's home, or -1 between
// places.

/// <summary>Unique in the battle; counted from 0 in order of creation.</summary>
public struct Id
{
    public long id;
}

/// <summary>The castle that is defended. On the wall, platforms, buildings, defenders and enemies.</summary>
public struct Castle
{
    public int id;
}

/// <summary>In battlefield units. Figures further down the screen are drawn in front.</summary>
public struct Position
{
    public Vector3 position;
}

public struct Movable
{
    /// <summary>Units per second.</summary>
    public float moveSpeed;
}

/// <summary>An order to walk. <see cref="Systems.Movements.GridWaypointSystem"/> turns it into a path.</summary>
public struct Route
{
    public long destinationId;
    public Vector3 finishPoint;
}

/// <summary>The entity is on its way. Removed on arrival.</summary>
public struct MovesToPosition
{
    /// <summary>The points already passed, for turning back. Null for enemies and shots.</summary>
    public List<Vector3>? history;

    /// <summary>The points still ahead, the next one first.</summary>
    public List<Vector3> points;

    public long destinationId;
}

public struct MovingDirection
{
    /// <summary>Degrees: 180 looks right, 270 up.</summary>
    public float Angle;
}

/// <summary>On platforms and buildings: which place this is. On the commandant: where he is, or is sent to.</summary>
public struct Placement
{
    public long placeId;
}

/// <summary>The entity has arrived at this place and not left it since.</summary>
public struct TakePlace
{
    public long placeId;
}

/// <summary>The spot in front of a building where the commandant stands to use it, or where new defenders appear.</summary>
public struct EntrancePosition
{
    public Vector3 position;
}
