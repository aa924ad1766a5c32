namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>The opening picture. The game starts behind it.</summary>
public sealed class LoadingSceneController(Action enter) : SceneController
{
    public override void ActivateScene() => Add(new OpeningScene(enter));
}
