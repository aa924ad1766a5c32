using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.UI;

namespace Tarrowind.Bulwarth.City;

/// <summary>The town behind the wall, where the player is between two battles.</summary>
public sealed class CityView : Canvas
{
    /// <summary>Whoever taps twice in haste goes once.</summary>
    private const float HasteSeconds = 0.6f;

    private readonly Action toBattle;
    private readonly Town town;
    private readonly Plate[] counters;
    private double nextDeparture;

    /// <param name="world">What the player has reached and owns.</param>
    /// <param name="toBattle">The player wants to fight.</param>
    public CityView(WorldManagers world, Action toBattle)
    {
        var save = world.Battles;
        (this.toBattle, town) = (toBattle, new Town(save.Castle));
        var screens = new CityScreenSystem(world);
        var (hearts, wave) = (Counter(Sprites.Icons.Heart, 14, 112), Counter(Sprites.Icons.Flag, 140, 80));
        var (gold, crystals) = (Counter(Sprites.Icons.Gold, 412, 88), Counter(Sprites.Icons.Crystal, 520, 88));
        if (save.Castle > 1 || save.Level > save.CastleWave)
            wave.Add(NameOfCastle(save.Castle));
        counters = [hearts, wave, gold, crystals];
        Components =
        [
            new AudioController(Sounds.Music.City),
            new LivesCountController(hearts, world.Lives.State),
            new LevelCountController(wave, save),
            new CurrencyController(gold, crystals, world.Shopping.State),
            new TestAlretRate(),
        ];
        Children =
        [
            town,
            // Whoever comes here before he has won a wave needs the barracks most.
            Over(town.Barracks, 418, 189, new(world, screens.Barracks, unlockLevel: 1, screens.ShowBarracksScreen)),
            Over(town.TownHall, 292, 275, new(world, screens.TownHall, unlockLevel: 3, screens.ShowTownhallScreen)
            {
                FirstPulse = 1,
            }),
            Over(town.Gate, 505, 247, new(world, screens.Wall, unlockLevel: 3, screens.ShowWallScreen) { FirstPulse = 2 }),
            .. counters,
            SettingsButton.InTheCorner(),
            new BattleButton(Depart) { Anchor = Anchor.BottomLeft.Astride, Position = new Vector2(576, 46) },
            screens,
        ];
    }

    /// <summary>The player has won.</summary>
    public void Welcome() => town.Welcome();

    protected override void OnCreated()
    {
        const float Height = 40, Seconds = 0.4f, Between = 0.07f;

        // They drop in while the curtain rises.
        for (var i = 0; i < counters.Length; i++)
        {
            var (counter, place) = (counters[i], counters[i].Position);
            (counter.Position, counter.Alpha) = (place with { Y = place.Y + Height }, 0);
            counter.SlideTo(place, Seconds).After(i * Between).With(Ease.OutBack);
            counter.FadeTo(1, Seconds / 2).After(i * Between);
        }
    }

    private void Depart()
    {
        if (Stage.Clock.Now < nextDeparture)
            return;
        nextDeparture = Stage.Clock.Now + HasteSeconds;
        toBattle();
    }

    /// <summary>Both it and the building lead inside.</summary>
    private static BuildingUpgradesCounterController Over(
        SceneObject building, float x, float y, BuildingUpgradesCounterController counter)
    {
        (counter.Anchor, counter.Position) = (Anchor.BottomLeft.Astride, new Vector2(x, y));
        building.AddComponent(new Entrance(counter.Door.Click));
        return counter;
    }

    private static Plate Counter(SpriteId icon, float x, float width) => new(icon)
    {
        Anchor = Anchor.TopLeft, Position = new Vector2(x, -10), Width = width,
    };

    /// <summary>Of interest to those who know more than one.</summary>
    private static Pill NameOfCastle(int castle) => new(Theme.Outline.WithAlpha(0.6f))
    {
        Floating = true,
        Anchor = Anchor.Bottom,
        Position = new Vector2(-1, -15),
        Padding = new Borders(7, 1, 7, 1),
        Children = [new Label(Texts.CityCastle(castle)) { Style = Theme.Small }],
    };
}
