namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>The opening picture. The game starts behind it.</summary>
public sealed class LoadingSceneController(Action enter) : SceneController
{
    /// <summary>The preference that names the player's castle. The picture comes long before the save is read.</summary>
    public const string CastleKey = "castle";

    /// <summary>The folders and figures of which the picture is made.</summary>
    public static string[] Art(Preferences player) =>
    [
        "opening", $"town-{CastleOf(player)}", "city", "battle-button", "kit",
        $"figures/{Figures.Archer.Name}", $"figures/{Figures.CommandantLarge.Name}",
    ];

    protected override void ProcessSceneActivation() => Add(new OpeningScene(enter, CastleOf(Stage.Platform.Preferences)));

    private static int CastleOf(Preferences player) => player.Int(CastleKey) ?? 1;
}
