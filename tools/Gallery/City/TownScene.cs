using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;

namespace Tarrowind.Gallery.City;

/// <summary>Base of the scenes that show one place in town. They set the game's clock themselves.</summary>
public abstract class TownScene : GalleryScene
{
    protected const int Hour = 3600;

    private const int WavesOfCastle = 20;

    private readonly SceneObject place = new();

    protected TownScene(int wave)
    {
        Player = new WorldManagers(ConfigurationFiles.LoadBuiltIn(), totalTime: () => Now);
        Player.Lives.State.Hearts = 5;
        Player.Lives.State.MaxHearts = 5;
        ShowGame(place);
        ArriveBefore(wave);
    }

    protected WorldManagers Player { get; }

    protected CityView City { get; private set; } = null!;

    protected CityScreenSystem Screens => City.Screens;

    /// <summary>Seconds since the first launch.</summary>
    protected long Now { get; set; }

    /// <summary>Opens the town afresh, for a player who has just won the wave before the given one.</summary>
    protected void ArriveBefore(int wave)
    {
        place.DestroyChildren();
        var castle = Math.Max(0, wave - 2) / WavesOfCastle + 1;
        Player.Battles.Castle = castle;
        Player.Battles.Level = wave - 1;
        Player.Battles.CastleWave = wave - 1 - (castle - 1) * WavesOfCastle;
        City = place.Add(new CityView(Player, static () => { }));
    }
}
