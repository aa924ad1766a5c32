/*
 * Checks how FortuneManager charges for spins, chooses outcomes and pays prizes. A spin only fixes
 * the outcome and takes the payment; ApplyReward hands out the prize later, and until then no
 * other spin is possible. The tests set counters in the saved state directly to choose the
 * starting point, and read the results from the player's other managers. TestPlayer.Restart stands
 * for a game that is killed and opened again.
 */
using Tarrowind.Bulwarth.Configuration.Base;
using Tarrowind.Bulwarth.World.FortuneWheel;
using static Tarrowind.Bulwarth.Configuration.Base.FortuneRewardBase;

namespace Tarrowind.Bulwarth.Tests.World;

public class FortuneManagerTests
{
    private readonly TestPlayer player = new(level: 5);

    private FortuneManager Fortune => player.World.Fortune;

    [Fact]
    public void The_first_spins_follow_their_script_and_pay_once_although_the_game_is_killed_in_each()
    {
        Fortune.State.FreeSpins = 3;
        for (var spin = 0; spin < 3; spin++)
        {
            Assert.True(Fortune.SpinForFree());
            player.Restart();
            // The prize has to survive the restart after the spin. The second call and the one
            // after the next restart must pay nothing, or the totals below would be too high.
            Fortune.ApplyReward();
            Fortune.ApplyReward();
            player.Restart();
            Fortune.ApplyReward();
        }

        Assert.Equal((10, 0, 3), (player.Crystals, Fortune.State.FreeSpins, Fortune.State.TotalSpins));
        Assert.Equal([FortuneManager.FirstArtifactId], player.World.Artifacts.State.AvailableArtifacts);
        Assert.Equal(2, player.World.Battles.BoosterHurricaneAmount);
    }

    [Fact]
    public void Nothing_is_spun_without_payment_or_while_a_prize_is_due()
    {
        // One crystal short: a spin costs 5, as the later step from 10 to 5 shows.
        player.World.Shopping.AddCrystals(4);
        Assert.False(Fortune.SpinForFree());
        Assert.False(Fortune.SpinForCrystals());

        player.World.Shopping.AddCrystals(6);
        Assert.True(Fortune.SpinForCrystals());
        Fortune.State.FreeSpins = 1;
        Assert.False(Fortune.SpinForFree());
        Assert.False(Fortune.SpinForCrystals());
        // The refused spins cost neither crystals nor the free spin, and only the first one is
        // counted.
        Assert.Equal((5, 1, 1), (player.Crystals, Fortune.State.FreeSpins, Fortune.State.TotalSpins));
    }

    [Fact]
    public void A_script_that_names_no_outcome_still_wins_something()
    {
        // A new player has made no spins, so entry 0 of the script decides the next one.
        player.World.Config.data.fortune.firstOutcomes[0] = 99;
        Fortune.State.FreeSpins = 1;

        Assert.True(Fortune.SpinForFree());
        Assert.Contains(Fortune.State.CurrentOutcome, Fortune.Outcomes);
    }

    [Fact]
    public void Later_spins_pay_every_kind_of_prize_but_only_two_extra_spins_in_one_visit()
    {
        const int Spins = 500;
        Fortune.State.FreeSpins = Spins;
        // Starts behind the three scripted spins, so that the script has no part in the results.
        Fortune.State.TotalSpins = 3;
        List<FortuneRewardBase> won = [];
        for (var spin = 0; spin < Spins; spin++)
        {
            Fortune.SpinForFree();
            Fortune.ApplyReward();
            // The outcome can still be read after its prize is paid; if paying cleared it, this
            // line would fail.
            won.Add(Fortune.State.CurrentOutcome!.reward);
        }

        var world = player.World;
        Assert.Equal(Fortune.Outcomes.Count, won.Distinct().Count());
        // All 500 free spins are used up, and the 2 left over are those won as extra spins.
        Assert.Equal((2, 2), (won.Count(static prize => prize.type == TypeReward.ExtraSpin), Fortune.State.FreeSpins));
        Assert.Equal(won.Sum(static prize => prize.crystals), player.Crystals);
        // Immortal times won one after another add up instead of replacing each other.
        Assert.Equal(won.Sum(static prize => prize.immortalTime), world.Lives.State.ImmortalEndsTime);
        Assert.Equal(won.Sum(static prize => prize.boosters), Enum.GetValues<BoosterType>().Sum(world.Battles.GetBoosterAmount));
        Assert.DoesNotContain(0, Enum.GetValues<BoosterType>().Select(world.Battles.GetBoosterAmount));
        // Compared in order: each artifact prize gave one artifact of the rarity it names.
        Assert.Equal(
            won.Where(static prize => prize.type == TypeReward.Artifact).Select(static prize => prize.artifactRarity),
            world.Artifacts.State.AvailableArtifacts.Select(id => world.Config.collections.artifacts[id].rarity));
    }
}
