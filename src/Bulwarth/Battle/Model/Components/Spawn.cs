namespace Tarrowind.Bulwarth.Battle.Model.Components.Spawn;

/// <summary>Barracks or a platform at which a defender is to appear.</summary>
public struct SpawnWallUnit
{
    public Vector3 spawnPosition;
}

/// <summary>A defender stands in the door of the barracks, or is walking back to it.</summary>
public struct SpawnPositionTaken;

/// <summary>The barracks are training a defender.</summary>
public struct UnitTraining;
