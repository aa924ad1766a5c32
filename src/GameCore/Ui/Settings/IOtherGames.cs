namespace Tarrowind.GameCore.Ui.Settings;

/// <param name="title">As the stores have it.</param>
/// <param name="link">To its page in a store.</param>
public class OtherGame(string title, string link)
{
    /// <summary>What the stores' titles say beside the game's name.</summary>
    private static readonly string[] titleSubstringsToRemove = [" by Tarrowind"];

    public string Name { get; } = BeautifyName(title);

    public string Link => link;

    /// <summary>The player has opened that page.</summary>
    public virtual bool IsOld { get; set; }

    public void Open(PlatformServices platform)
    {
        IsOld = true;
        platform.OpenApplicationStore(Link);
    }

    private static string BeautifyName(string title) =>
        titleSubstringsToRemove.Aggregate(title, static (name, part) => name.Replace(part, "")).Trim();
}

/// <summary>A feature that knows the maker's other games. As long as there is none, the settings have no row for them.</summary>
public interface IOtherGames
{
    Task<Reply<IReadOnlyList<OtherGame>>> Load();

    Task<Reply<Sprite>> LoadIcon(OtherGame game);
}
