/*
 * Plays a random but repeatable shopping tour through the town and checks after each move that
 * nothing the player owns has gone below zero and that no offer was bought twice. Act makes one
 * move, the loop then advances the clock and the frames, and Owned takes the snapshot that is
 * compared across a kill. The seed fixes the moves, so a failing case can be replayed.
 */
namespace Tarrowind.Bulwarth.Tests.City;

public class RandomShoppingTests
{
    /// <summary>
    /// With 500 moves and a kill at each multiple of 60, at most eight kills are compared, at moves
    /// 60 to 480.
    /// </summary>
    private const int Moves = 500, MovesPerKill = 60;

    [Theory]
    [InlineData(1, 400, 12)]
    [InlineData(2, 30_000, 90)]
    public void Whatever_the_player_taps_in_the_town_nothing_falls_below_zero_and_a_kill_loses_nothing(
        int seed, int gold, int crystals)
    {
        var player = new Customer(wave: 22, gold, crystals, TestConfiguration.Load());
        var random = new Random(seed);
        HashSet<ScreenType?> seen = [];

        for (var move = 1; move <= Moves; move++)
        {
            Act(player, random);
            player.Now += random.Next(30);
            player.Host.Run(random.Next(1, 24) / 60f);

            var owned = Owned(player.World);
            Assert.All(owned, static amount => Assert.True(amount >= 0));
            Assert.Distinct(player.World.Offers.OffersState.purchasedOffers);
            // The move has led out of the town, where Act relies on finding a CityView. The kill
            // brings the player back, and what they own isn't compared this time.
            if (!player.All<CityView>().Any())
            {
                player.KillAndRestart();
                continue;
            }

            seen.Add(player.Sees);
            // No restart while the wheel of fortune spins: it would pay the prize, and so change what the player owns.
            if (move % MovesPerKill != 0 || player.World.Fortune.State.IsRewardPending)
                continue;
            player.KillAndRestart();
            Assert.Equal(owned, Owned(player.World));
        }

        // Null, the town without an open screen, counts as one of the ten.
        Assert.True(seen.Count >= 10, $"The player saw only {string.Join(", ", seen)}.");
    }

    private static void Act(Customer player, Random random)
    {
        if (random.Next(7) == 0)
        {
            player.Host.PressKey(Key.Escape);
            return;
        }

        // Never taps the gear, which opens the settings: they aren't part of this test.
        var place = (SceneObject?)player.Screens.Current ?? player.One<CityView>();
        // GetItems draws one entry at random and throws on an empty list, so each screen needs at
        // least one Clickable besides the gear.
        var target = random.GetItems(
            [.. place.All<Clickable>().Where(static button => (button as RoundButton)?.Icon != Sprites.Icons.Gear)], 1)[0];
        if (random.Next(4) == 0)
            player.DoubleClick(target, thenSeconds: 0);
        else
            player.Host.Tap(target);
    }

    /// <summary>
    /// Lists are compared position by position, so a gain in one currency or level can't hide a
    /// loss in another.
    /// </summary>
    private static double[] Owned(WorldManagers world) =>
    [
        world.Shopping.State.Money, world.Shopping.State.Crystals, world.Upgrades.State.SkillPoints,
        world.Fortune.State.FreeSpins, world.Artifacts.State.AvailableArtifacts.Count,
        world.Offers.OffersState.purchasedOffers.Count,
        .. Enum.GetValues<BoosterType>().Select(world.Battles.GetBoosterAmount),
        .. Enum.GetValues<UpgradeType>().Select(world.UpgradeShop.GetUpgradeLevel),
    ];
}
