namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>The scenes of the game. The world stays loaded under the city and the battles.</summary>
public enum SceneType
{
    Loading = 3,
    World = 4,
    City = 5,
    Battle = 6,
}
