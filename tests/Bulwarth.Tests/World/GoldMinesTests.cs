/*
 * Checks how the gold mines fill with time, pay out, grow through upgrades and serve the tutorial.
 * What a mine holds follows from the time of the last Take, so the tests move player.Now or set
 * CastleTakeMoneyTimes instead of waiting. Restarts between the steps show that the time of the
 * last payment is kept.
 */
using Tarrowind.Bulwarth.World.Mining;

namespace Tarrowind.Bulwarth.Tests.World;

public class GoldMinesTests
{
    private const int Hour = 3600;

    private readonly TestPlayer player = new(level: 4);

    private GoldMines Mines => player.World.Mines;

    /// <summary>
    /// An empty mine gains 250 an hour up to 1000: two hours give 500, four fill it, 400 give no
    /// more, and a clock set back gives 0 rather than a debt.
    /// </summary>
    [Theory]
    [InlineData(2 * Hour, 500)]
    [InlineData(4 * Hour, 1000)]
    [InlineData(400 * Hour, 1000)]
    [InlineData(-Hour, 0)]
    public void Fills_while_the_game_is_closed_and_pays_that_once(long secondsAway, double gold)
    {
        player.Now = Hour;
        Mines.Take(1, multiplier: 1);
        player.Now += secondsAway;
        player.Restart();

        Assert.Equal((gold, gold == 1000, 5 * Hour), (Mines.Fill(1).Mined, Mines.Fill(1).IsFull, Mines.Fill(1).FullAt));
        Mines.Take(1, multiplier: 2);
        player.Restart();
        Mines.Take(1, multiplier: 1);
        // The first Take found the new player's mine full and paid 1000, the second paid the new
        // gold twice, the last nothing. Two hours away thus make 2000.
        Assert.Equal(1000 + 2 * gold, player.Gold);
    }

    /// <summary>
    /// The first step needs wave 4 and 130 gold, and each of the next two rows misses one of these.
    /// With 5 or 77 steps taken there is nothing left to buy, however much gold there is.
    /// </summary>
    [Theory]
    [InlineData(4, 130, 0, true)]
    [InlineData(4, 129, 0, false)]
    [InlineData(3, 130, 0, false)]
    [InlineData(19, 9999, 5, false)]
    [InlineData(19, 9999, 77, false)]
    public void Sells_a_step_only_if_there_is_one_its_wave_is_reached_and_the_gold_suffices(
        int wavesWon, double gold, int steps, bool isSold)
    {
        player.World.Battles.CastleWave = wavesWon;
        player.World.Shopping.AddMoney(gold);
        player.World.Upgrades.State.GetStorageByKey(1).GoldMineCapacity = steps;
        var before = Mines.Fill(1).Capacity;

        Assert.Equal(isSold, Mines.Buy(1, UpgradeType.GoldMineCapacity));
        // A sale takes all 130 gold and raises the capacity to 1200; a refusal leaves both as they
        // were.
        Assert.Equal(isSold ? (0, 1200) : (gold, before), (player.Gold, Mines.Fill(1).Capacity));
    }

    [Fact]
    public void A_new_player_finds_the_first_mine_full_but_only_once()
    {
        Assert.Equal((true, false), (Mines.Fill(1).IsFull, Mines.Fill(2).IsFull));

        Mines.Take(1, multiplier: 1);
        player.Restart();
        Mines.Take(1, multiplier: 1);

        Assert.Equal(1000, player.Gold);
    }

    [Fact]
    public void The_lesson_finds_its_gold_in_an_empty_mine_and_no_other_step_does()
    {
        // The clock stands still at the moment of the last payment, so the mine has had no time to
        // fill, and gold found below comes from the lesson.
        var world = new WorldManagers(
            TestConfiguration.Load(), totalTime: static () => Hour, lessons: TutorialConfig.LoadBuiltIn())
        {
            Battles = { CastleTakeMoneyTimes = { [1] = Hour } },
        };
        List<(string Lesson, double Gold)> paid = [];

        // Completing the step moves the lesson on; the loop ends when no step is left.
        for (var main = world.Tutorial.Main!; main.GetLastStep() is { } step; world.Tutorial.CompleteStep(main))
            paid.Add((step.LocalizationKey, world.Mines.Waiting(1).Mined));

        Assert.Equal([("TUTOR_MAIN_20", 1000)], paid.Where(static step => step.Gold > 0));
    }

    [Fact]
    public void Each_open_castle_has_a_mine_of_its_own()
    {
        player.Now = 400 * Hour;
        player.World.Battles.CastleWave = 20;
        Mines.Take(1, multiplier: 1);

        var second = Mines.Fill(2);
        Assert.True(second.IsFull);
        // All gold waiting divided by all capacity, with the first mine just emptied. If the
        // second held 3000, that would be 3000 / 4000, or 0.75.
        Assert.Equal(second.Capacity / (second.Capacity + 1000), Mines.PartOfAll);
        // The wait for a double payment runs for each mine by itself: an hour for the one just
        // emptied, none for the other.
        Assert.Equal((Hour, 0), (Mines.SecondsUntilDouble(1), Mines.SecondsUntilDouble(2)));
    }
}
