/*
 * Plays the city screens on a headless stage: taps go to fixed points or to a found button, and
 * results are read from the world managers, the counters and the open screens. Arrive sets the
 * player's progress and shows a new city, so a test calls it before it taps. The host and world
 * are new for each test case, while the library is shared.
 */
using Tarrowind.Bulwarth.Battle.UI.Views;

namespace Tarrowind.Bulwarth.Tests.City;

public class UpgradesScreenTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);
    private static readonly (float X, float Y) barracks = (372, 140), gate = (505, 210), townHall = (250, 200);

    private readonly HeadlessHost host = new(library);
    private readonly WorldManagers world = new(TestConfiguration.Load());

    /// <summary>
    /// The query runs anew at each read, so it reflects the screens open at that moment.
    /// </summary>
    private IEnumerable<ScreenType> Shown =>
        host.Stage.Root.All<Screen>().Where(static screen => screen.IsShown).Select(static screen => screen.Type);

    [Fact]
    public void Each_tap_buys_one_step_however_long_it_is_held()
    {
        Arrive(won: 2, gold: 850);
        host.Tap(barracks.X, barracks.Y);
        host.Run(0.5f);
        var buy = host.Stage.Root.All<UpgradeButton>().First();

        host.Tap(buy);
        host.Tap(buy);
        // Two taps pay 80 and 120, leaving 650 of the 850.
        Assert.Equal((2, 850 - 80 - 120), (Level(UpgradeType.Archer), (double)world.Shopping.State.Money));

        var middle = buy.ToScreen(buy.Size / 2) / host.Stage.Screen.Step;
        // Three seconds of holding buy only the third step, for 170, leaving 480.
        host.Press(middle.X, middle.Y);
        host.Run(3);
        host.Release(middle.X, middle.Y);
        host.Run(1);
        Assert.Equal((3, 850 - 80 - 120 - 170), (Level(UpgradeType.Archer), (double)world.Shopping.State.Money));
    }

    [Theory]
    [InlineData(0, 1000, 9, "0 0 0")]
    [InlineData(1, 85, 9, "2 0 0")]
    [InlineData(2, 95, 0, "2 0 0")]
    [InlineData(3, 100, 1, "4 2 1")]
    [InlineData(11, 0, 1, "0 3 0")]
    public void Buildings_tell_how_much_can_be_bought_there(int won, int gold, int skillPoints, string expected)
    {
        Arrive(won, gold, skillPoints);

        var counters = host.Stage.Root.All<BuildingUpgradesCounterController>();
        Assert.Equal(expected, string.Join(' ', counters.Select(static counter => counter.UpgradesCount)));
    }

    [Fact]
    public void A_building_opens_when_there_is_something_to_buy_and_says_else_why_not()
    {
        Arrive(won: 1);
        host.Tap(gate.X, gate.Y);
        Assert.Single(host.Stage.Root.All<Tooltip>());
        Assert.Empty(Shown);
        host.Tap(barracks.X, barracks.Y);
        Assert.Equal([ScreenType.Barracks], Shown);

        Arrive(won: 5);
        // Raising the wall to its top level directly in the state leaves the gate nothing to sell.
        for (var level = 0; level < world.UpgradeShop.GetMaximalLevel(UpgradeType.Wall); level++)
            world.Upgrades.State.GetStorageByKey(1).WallLevel++;
        host.NextFrame();
        host.Tap(gate.X, gate.Y);
        Assert.Single(host.Stage.Root.All<Tooltip>());
        host.Tap(townHall.X, townHall.Y);
        Assert.Equal([ScreenType.Townhall], Shown);
        Assert.Empty(library.Problems.Found);
    }

    /// <summary>
    /// Gold is added to what the world already has, while the other values are overwritten. The old
    /// view goes first, or searches of the stage would find its elements too.
    /// </summary>
    private void Arrive(int won, int gold = 0, int skillPoints = 0)
    {
        world.Battles.Level = won;
        world.Battles.CastleWave = won;
        world.Shopping.AddMoney(gold);
        world.Upgrades.State.SkillPoints = skillPoints;
        host.Stage.Root.DestroyChildren();
        host.Show(new Game(new CityView(world, static () => { })));
        host.Run(0.5f);
    }

    private int Level(UpgradeType upgrade) => world.UpgradeShop.GetUpgradeLevel(upgrade);
}
