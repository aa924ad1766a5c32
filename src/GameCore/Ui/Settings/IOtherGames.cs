namespace Tarrowind.GameCore.Ui.Settings;

/// <param name="Link">To its page in a store.</param>
public sealed record OtherGame(string Name, string Link);

/// <summary>A feature that knows the maker's other games. As long as there is none, the settings have no row for them.</summary>
public interface IOtherGames
{
    /// <param name="onLoaded">Called once, with none when nobody could be asked.</param>
    void Load(Block<IReadOnlyList<OtherGame>> onLoaded);

    void LoadIcon(OtherGame game, Block<Sprite> onLoaded, FailBlock onFail);
}
