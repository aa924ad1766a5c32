/*
 * Checks the town's view on its own: its counters, its settings button and its battle button. The
 * constructor gives a fixed state to the managers before the view is built on them, and the
 * callback that would lead into battle only counts its calls. The tests then change the managers
 * or tap, let the host run, and read the labels through Numbers.
 */
using Tarrowind.Bulwarth.World.Lives;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Bulwarth.Tests.City;

public class CityViewTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private readonly WorldManagers world =
        new(TestConfiguration.Load()) { Battles = { Level = 24, Castle = 2, CastleWave = 4 } };
    private readonly CityView city;
    private int battles;

    public CityViewTests()
    {
        Lives.Hearts = 3;
        Lives.MaxHearts = 5;
        world.Shopping.AddMoney(12400);
        world.Shopping.AddCrystals(86);
        city = new CityView(world, () => battles++);
        host.Show(new Game(city));
        host.Run(0.5f);
    }

    private LivesState Lives => world.Lives.State;

    [Fact]
    public void Shows_the_next_wave_of_this_castle_and_what_the_player_owns()
    {
        Assert.Equal(["3/5", "5", "12.4k", "86"], Numbers());

        // 12,400 + 1,480 gives 13.88k, and 86 - 80 leaves 6.
        world.Shopping.AddMoney(1480);
        world.Shopping.SpendCrystals(80);
        host.Run(3);
        Assert.Equal(["3/5", "5", "13.88k", "6"], Numbers());

        // Amounts are rounded down: 13,879.9 shows as 13.87k.
        world.Shopping.SpendMoney(0.1);
        host.Run(1);
        Assert.Equal("13.87k", Numbers()[2]);
    }

    [Fact]
    public void Tells_when_the_next_heart_comes_only_to_those_who_have_none()
    {
        // The times are set relative to the game's own clock, so 90 seconds ahead reads as 01:30.
        var now = KRGC.Features.Chronometer().TotalTime;
        Lives.Hearts = 2;
        Lives.NextHeartAvailTime = now + 90;
        Assert.Equal("2/5", HeartsAndTime());

        Lives.Hearts = 0;
        Assert.Equal("0 [01:30]", HeartsAndTime());

        // Endless lives take precedence over the count of 0; 3661 seconds are one hour, one minute
        // and one second.
        Lives.ImmortalEndsTime = now + 3661;
        Assert.Equal("∞ [01:01:01]", HeartsAndTime());

        string HeartsAndTime()
        {
            host.NextFrame();
            return string.Join(' ', city.All<Plate>().First().All<Label>().Select(label => library.Terms.Say(label.Text)));
        }
    }

    [Fact]
    public void A_tap_on_the_town_costs_nothing_and_one_on_the_button_leads_into_battle()
    {
        // Taps a grid of 19 by 13 points, 25 apart.
        for (var x = 10; x < 480; x += 25)
            for (var y = 10; y < 330; y += 25)
            {
                host.Tap(x, y);
                // Closes whatever the tap opened, as the next tap would otherwise hit that screen
                // instead of the town.
                foreach (var screen in city.All<Screen>())
                    screen.Hide();
                KRGC.Features.Clans()!.Core.CloseAllBesides<CityView>();
            }

        host.Run(1);
        Assert.Equal(0, battles);
        Assert.Equal(["3/5", "5", "12.4k", "86"], Numbers());

        host.Tap(city.All<BattleButton>().Single());
        Assert.Equal(1, battles);
        Assert.Empty(library.Problems.Found);
    }

    [Fact]
    public void The_gear_opens_the_settings_once_and_the_back_key_closes_them()
    {
        // The second tap comes before the settings have had their half second to open, and must
        // not add another fragment.
        host.Tap(city.SettingsButton);
        host.Tap(city.SettingsButton);
        host.Run(0.5f);
        Assert.Single(host.Stage.Root.All<SettingsFragment>());

        host.PressKey(Key.Escape);
        host.Run(0.5f);
        Assert.Empty(host.Stage.Root.All<SettingsFragment>());
        Assert.Empty(host.Stage.Root.All<AlertFrame>());
    }

    private string[] Numbers() => [.. city.All<Plate>().Select(static counter => counter.Amount.Text)];
}
