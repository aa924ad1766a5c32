namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>The root of a scene.</summary>
public abstract class SceneController : SceneObject
{
    /// <summary>Once, when it stands on the stage.</summary>
    public abstract void ActivateScene();
}
