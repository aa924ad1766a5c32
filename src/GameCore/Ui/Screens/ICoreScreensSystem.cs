using Tarrowind.GameCore.Features.Screens.Panels;

namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>Opens, hides and shows the screens of the framework and the clans.</summary>
public interface ICoreScreensSystem : IClansWindow
{
    /// <summary>Whether any panel is open in front of the game.</summary>
    bool HasOpenedPanels { get; }

    /// <summary>Adds the layer of the clans or the game.</summary>
    /// <param name="type">Which of the layers it is.</param>
    /// <param name="connect">
    /// Creates the layer, given a factory for its stacks of pages and the widget that holds its panels.
    /// </param>
    T Connect<T>(ScreenType type, Func<FragmentsSystemFactory, Widget, T> connect) where T : PanelsController;

    /// <summary>Opens a page, unless the framework's layer already has a page or the bonus code panel open.</summary>
    void OpenFragment(CoreFragmentKind kind);

    void OpenFragment(ClanFragmentKind kind);

    /// <summary>Opens the page of the player's clan: at its perks, if clans have any.</summary>
    void OpenClanUpgrades();

    /// <summary>Shows the clans window again after <see cref="HideClans"/>.</summary>
    void ShowClans();

    /// <summary>Hides the clans window without closing it.</summary>
    void HideClans();

    /// <param name="fragmentKey">A key that one of the <see cref="ICustomFragmentProvider"/>s knows.</param>
    /// <param name="data">Arguments for the page.</param>
    /// <param name="checkShowed">Whether to do nothing if the framework's layer has a page or the bonus code panel open.</param>
    void OpenCustomFragment(string fragmentKey, IReadOnlyDictionary<string, object>? data = null, bool checkShowed = true);

    /// <summary>Opens the panel for bonus codes, in front of any open page.</summary>
    void OpenCouponPanel();

    /// <summary>Shows the pages again after <see cref="HideFragments"/>.</summary>
    void ShowFragments();

    /// <summary>Hides the pages without closing them.</summary>
    void HideFragments();
}
