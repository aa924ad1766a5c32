namespace Tarrowind.GameCore.Ui.Settings;

/// <param name="title">The game's title in the stores.</param>
/// <param name="link">Address of the game's page in a store.</param>
public class OtherGame(string title, string link)
{
    /// <summary>Parts of a store title that don't belong to the game's name.</summary>
    private static readonly string[] titleSubstringsToRemove = [" by Tarrowind"];

    public string Name { get; } = BeautifyName(title);

    public string Link => link;

    /// <summary>Whether the player has already opened the game's page.</summary>
    public virtual bool IsOld { get; set; }

    public void Open(PlatformServices platform)
    {
        IsOld = true;
        platform.OpenApplicationStore(Link);
    }

    private static string BeautifyName(string title) =>
        titleSubstringsToRemove.Aggregate(title, static (name, part) => name.Replace(part, "")).Trim();
}

/// <summary>A feature that provides the studio's other games. Without one, the settings have no row for them.</summary>
public interface IOtherGames
{
    Task<Reply<IReadOnlyList<OtherGame>>> Load();

    Task<Reply<Sprite>> LoadIcon(OtherGame game);
}
