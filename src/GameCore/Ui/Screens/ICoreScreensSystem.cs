using Tarrowind.GameCore.Features.Screens.Panels;

namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>What everybody may do with the framework's own screens.</summary>
public interface ICoreScreensSystem : IClansWindow
{
    /// <summary>The player is in one of them, and not in the game.</summary>
    bool HasOpenedPanels { get; }

    /// <summary>Takes in a layer that the clans or the game bring along.</summary>
    /// <param name="type">Theirs.</param>
    /// <param name="connect">Makes its panels from what prepares their pages, and the place where they are shown.</param>
    T Connect<T>(ScreenType type, Func<FragmentsSystemFactory, Widget, T> connect) where T : PanelsController;

    /// <summary>Does nothing while another page is open.</summary>
    void OpenFragment(CoreFragmentKind kind);

    void OpenFragment(ClanFragmentKind kind);

    /// <summary>The page of the player's clan, on its perks.</summary>
    void OpenClanUpgrades();

    /// <summary>Lets the clans window be seen again.</summary>
    void ShowClans();

    /// <summary>Puts the clans window out of sight, and leaves it open.</summary>
    void HideClans();

    /// <param name="fragmentKey">As one of the <see cref="ICustomFragmentProvider"/>s knows it.</param>
    /// <param name="data">For the page.</param>
    /// <param name="checkShowed">False opens it also over another page.</param>
    void OpenCustomFragment(string fragmentKey, IReadOnlyDictionary<string, object>? data = null, bool checkShowed = true);

    /// <summary>Lets the player redeem a bonus code, over the page that is open.</summary>
    void OpenCouponPanel();

    /// <summary>Lets the pages be seen again.</summary>
    void ShowFragments();

    /// <summary>Puts the pages out of sight, and leaves them open.</summary>
    void HideFragments();
}
