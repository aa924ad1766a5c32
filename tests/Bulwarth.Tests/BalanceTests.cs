/*
 * Simulates careers and single battles with the test configuration and asserts that defeats,
 * victories and earnings stay within ranges, so a change in balance that shifts them too far fails
 * here. Whole careers come from the Play helper, one lookup per player from wave to the battles
 * fought in it; the other tests call Match.Play directly. Seeds count up from 0, so a test uses
 * the same ones in each run.
 */
using Tarrowind.Balance;
using Tarrowind.Bulwarth.World.Randomizers;

namespace Tarrowind.Bulwarth.Tests;

/// <summary>How often simulated players of different skill win and lose. <c>tools/Balance</c> prints the details.</summary>
public sealed class BalanceTests
{
    /// <summary>
    /// Compared with the number of different waves in a career, not with its battles, since a wave
    /// can take several.
    /// </summary>
    private const int Waves = 60;

    [Theory]
    [InlineData(true, false, 2, 12, 4)]
    [InlineData(false, false, 2, 12, 4)]
    [InlineData(true, true, 12, 32, 7)]
    public void An_ordinary_player_loses_now_and_then_but_is_never_stuck_also_without_boosters_or_ads(
        bool takesBoosters, bool isFrugal, int fewest, int most, int mostInARow)
    {
        var skill = takesBoosters ? Skill.Average : Skill.WithoutBoosters;
        var careers = Play(skill, isFrugal ? Habits.Frugal : Habits.Daily, players: 3);

        Assert.All(careers, career =>
        {
            Assert.Equal(Waves, career.Count);
            // The first three waves allow no defeat. Later ones allow up to mostInARow in total,
            // whether or not they follow each other.
            Assert.All(career, wave => Assert.InRange(Defeats(wave), 0, wave.Key <= 3 ? 0 : mostInARow));
        });
        // Only the average must fit: 10, 14 and 18 defeats give 14, which passes a minimum of 12
        // although one career is below it.
        Assert.InRange(careers.Average(static career => career.Sum(Defeats)), fewest, most);
        var victories = careers.SelectMany(static career => career.SelectMany(static wave => wave.Where(static o => o.IsWon)));
        Assert.InRange(victories.Average(static victory => victory.Wall), 0.3, 0.7);
    }

    [Fact]
    public void A_good_player_hardly_ever_loses()
    {
        var careers = Play(Skill.Good, Habits.Daily, players: 2);
        var battles = careers.SelectMany(static career => career.SelectMany(static wave => wave)).ToArray();

        // Repeated battles count too. With 120 victories, nine defeats still pass (120/129 =
        // 0.930), but ten fail (120/130 = 0.923).
        Assert.InRange(battles.Count(static battle => battle.IsWon) / (double)battles.Length, 0.93, 1);
    }

    [Theory]
    [InlineData(2, Waves)]
    [InlineData(3, 21)]
    public void A_slow_player_loses_often_but_gets_on(float secondsPerTap, int wave)
    {
        var careers = Play(Skill.Slow(secondsPerTap), Habits.Daily, players: 6);

        // At least four of the six players must get that far; the upper bound is merely their
        // number.
        Assert.InRange(careers.Count(career => career.Count >= wave), 4, 6);
    }

    [Fact]
    public void A_player_who_lingers_in_old_castles_still_wins_the_last_wave()
    {
        var careers = Play(Skill.Average, Habits.Lingering, players: 2);

        Assert.All(careers, static career => Assert.Equal(Waves, career.Count));
    }

    [Theory]
    [InlineData(1, 30)]
    [InlineData(1, 61)]
    [InlineData(2, 50)]
    public void An_old_castle_can_be_held_again_however_far_the_player_has_come(int castle, int wave)
    {
        var config = TestConfiguration.Load();

        var battles = Enumerable.Range(0, 16).AsParallel().Select(seed =>
        {
            var player = Match.Prepare(config, wave, seed, oldCastle: castle);
            return Match.Play(player, Skill.Average, seed);
        });

        // Three victories in four are enough, so up to four of the 16 seeds may lose.
        Assert.InRange(battles.Count(static battle => battle.IsWon), 12, 16);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(17)]
    [InlineData(35)]
    [InlineData(56)]
    public void Losing_on_purpose_pays_less_than_fighting(int wave)
    {
        var config = TestConfiguration.Load();

        // If the average player earns 2 gold per second, the quitter may earn at most 1.6.
        Assert.InRange(GoldPerSecond(Skill.Quitter), 0, GoldPerSecond(Skill.Average) * 0.8);

        double GoldPerSecond(Skill skill)
        {
            var battles = Enumerable.Range(0, 4).Select(seed => Match.Play(config, wave, skill, seed)).ToArray();
            // Divides the sums instead of averaging the rates of single battles, so long battles
            // weigh more. The time in town is added for each battle, which keeps a quick defeat
            // from looking lucrative.
            return battles.Sum(static battle => battle.Gold)
                / battles.Sum(static battle => battle.Seconds + Career.SecondsInTown);
        }
    }

    [Theory]
    [InlineData(5)]
    [InlineData(12)]
    [InlineData(30)]
    [InlineData(45)]
    public void A_player_who_only_looks_on_loses(int wave)
    {
        var config = TestConfiguration.Load();

        Assert.DoesNotContain(Enumerable.Range(0, 4), seed => Match.Play(config, wave, Skill.Idle, seed).IsWon);
    }

    [Fact]
    public void Without_upgrades_even_a_good_player_does_not_get_past_the_eighth_wave()
    {
        var config = TestConfiguration.Load();

        Assert.DoesNotContain(Enumerable.Range(0, 4), seed =>
        {
            // The nested braces set two properties of the existing Battles object; everything else
            // stays as the constructor leaves it.
            var beginner = new WorldManagers(config, random: new Randomizer(seed)) { Battles = { Level = 7, CastleWave = 7 } };
            return Match.Play(beginner, Skill.Good, seed).IsWon;
        });
    }

    /// <summary>
    /// The parallel query doesn't keep the order of the seeds, so callers may only count, average
    /// or check all careers, not pick one by index.
    /// </summary>
    private static ILookup<int, Outcome>[] Play(Skill skill, Habits habits, int players)
    {
        var config = TestConfiguration.Load();
        return [.. Enumerable.Range(0, players).AsParallel().Select(seed => Career.Play(config, skill, habits, seed))];
    }

    /// <summary>
    /// Takes the battles of one wave or, through Sum, of each wave in a career.
    /// </summary>
    private static int Defeats(IEnumerable<Outcome> battles) => battles.Count(static battle => !battle.IsWon);
}
