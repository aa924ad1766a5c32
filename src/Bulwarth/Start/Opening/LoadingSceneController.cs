namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>The opening picture. The game starts behind it.</summary>
public sealed class LoadingSceneController(Action enter) : SceneController
{
    /// <summary>The preference that names the player's castle. The picture comes long before the save is read.</summary>
    public const string CastleKey = "castle";

    public override void ActivateScene() => Add(new OpeningScene(enter, Stage.Platform.Preferences.Int(CastleKey) ?? 1));
}
