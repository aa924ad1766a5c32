namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>The places that the game consists of. The world lies under the city and the battles, and stays.</summary>
public enum SceneType
{
    Loading = 3,
    World = 4,
    City = 5,
    Battle = 6,
}
