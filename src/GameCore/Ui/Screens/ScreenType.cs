namespace Tarrowind.GameCore.Features.Screens.Panels;

/// <summary>The layers of the framework's own screens.</summary>
public enum ScreenType
{
    Core = 0,
    Clans = 1,
    Game = 2,
}
