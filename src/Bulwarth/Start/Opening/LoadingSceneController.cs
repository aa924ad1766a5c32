namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>The opening picture. The game starts behind it.</summary>
public sealed class LoadingSceneController(Action enter) : SceneController
{
    /// <summary>The preference with the player's castle, because the picture appears long before the save is loaded.</summary>
    public const string CastleKey = "castle";

    /// <summary>The art that the opening picture needs: folders of pictures, and figures.</summary>
    public static string[] Art(Preferences player) =>
    [
        "opening", $"town-{CastleOf(player)}", "city", "battle-button", "kit",
        $"figures/{Figures.Archer.Name}", $"figures/{Figures.CommandantLarge.Name}",
    ];

    protected override void ProcessSceneActivation() => Add(new OpeningScene(enter, CastleOf(Stage.Platform.Preferences)));

    private static int CastleOf(Preferences player) => player.Int(CastleKey) ?? 1;
}
