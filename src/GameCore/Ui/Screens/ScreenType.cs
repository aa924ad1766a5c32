namespace Tarrowind.GameCore.Features.Screens.Panels;

/// <summary>Layers of screens in front of every scene.</summary>
public enum ScreenType
{
    Core = 0,
    Clans = 1,
    Game = 2,
}
