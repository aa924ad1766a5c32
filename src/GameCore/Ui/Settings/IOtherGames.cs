namespace Tarrowind.GameCore.Ui.Settings;

public class OtherGame(string name, string link)
{
    public string Name => name;

    /// <summary>To its page in a store.</summary>
    public string Link => link;

    /// <summary>The player has opened that page.</summary>
    public virtual bool IsOld { get; set; }

    public void Open(PlatformServices platform)
    {
        IsOld = true;
        platform.OpenApplicationStore(Link);
    }
}

/// <summary>A feature that knows the maker's other games. As long as there is none, the settings have no row for them.</summary>
public interface IOtherGames
{
    Task<Reply<IReadOnlyList<OtherGame>>> Load();

    Task<Reply<Sprite>> LoadIcon(OtherGame game);
}
