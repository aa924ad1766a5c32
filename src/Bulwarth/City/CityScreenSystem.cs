namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Opens the screens of the city.</summary>
public sealed class CityScreenSystem(WorldManagers world) : ScreenSystem
{
    public TownHallScreen TownHall { get; } = new(world);

    public BarracksScreen Barracks { get; } = new(world);

    public WallScreen Wall { get; } = new(world);

    public void ShowTownhallScreen() => ShowScreen(TownHall);

    public void ShowBarracksScreen() => ShowScreen(Barracks);

    public void ShowWallScreen() => ShowScreen(Wall);
}
