namespace Tarrowind.Bulwarth.Battle.Model.Components;

// Where things are and where they go. A place is named by the id of its platform or building; 0 is the commandant's home, -1 is
// between places.

/// <summary>Counts from 0 in the order of creation and is never given twice.</summary>
public struct Id
{
    public long id;
}

/// <summary>The castle that is defended. On the wall, platforms, buildings, defenders and enemies.</summary>
public struct Castle
{
    public int id;
}

/// <summary>Units of the field. The further down the screen, the nearer; enemies have z = y.</summary>
public struct Position
{
    public Vector3 position;
}

public struct Movable
{
    /// <summary>Units a second.</summary>
    public float moveSpeed;
}

/// <summary>An order to walk. It is answered with a path in the same run.</summary>
public struct Route
{
    public long destinationId;
    public Vector3 finishPoint;
}

/// <summary>On the way. Gone on arrival.</summary>
public struct MovesToPosition
{
    /// <summary>The points already passed, for turning back. Null for enemies and shots, which never do.</summary>
    public List<Vector3>? history;

    /// <summary>The points that are still to pass, the next one first.</summary>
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

/// <summary>Has just arrived there.</summary>
public struct TakePlace
{
    public long placeId;
}

/// <summary>Where the commandant stands to use a building.</summary>
public struct EntrancePosition
{
    public Vector3 position;
}
