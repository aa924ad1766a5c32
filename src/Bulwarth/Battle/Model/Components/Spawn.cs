namespace Tarrowind.Bulwarth.Battle.Model.Components.Spawn;

/// <summary>Barracks or a platform at which a defender is to appear.</summary>
public struct SpawnWallUnit
{
    public Vector3 spawnPosition;
}

/// <summary>Somebody stands in the door of the barracks.</summary>
public struct SpawnPositionTaken;

/// <summary>The barracks train a defender.</summary>
public struct UnitTraining;
