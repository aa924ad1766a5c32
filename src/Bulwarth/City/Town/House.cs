namespace Tarrowind.Bulwarth.City;

/// <summary>A building of the town, with its flags and all that moves on it.</summary>
internal sealed class House(Picture walls) : SceneObject
{
    public Picture Walls { get; } = walls;
}
