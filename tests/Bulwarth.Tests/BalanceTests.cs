using Tarrowind.Balance;
using Tarrowind.Bulwarth.Tests.Shell;

namespace Tarrowind.Bulwarth.Tests;

/// <summary>The promises of the game's difficulty, on a few waves. <c>tools/Balance</c> shows them all.</summary>
public sealed class BalanceTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(10)]
    [InlineData(16)]
    [InlineData(20)]
    [InlineData(33)]
    [InlineData(44)]
    [InlineData(60)]
    public void Whoever_plays_well_wins(int wave) => Assert.Equal(4, Wins(wave, Skill.Good, battles: 4));

    [Theory]
    [InlineData(3)]
    [InlineData(12)]
    [InlineData(30)]
    [InlineData(45)]
    public void Whoever_only_looks_on_loses(int wave) => Assert.Equal(0, Wins(wave, Skill.Idle, battles: 4));

    [Fact]
    public void Everybody_wins_at_first_and_later_a_few_upgrades_help()
    {
        Assert.Equal(9, Enumerable.Range(1, 9).Sum(wave => Wins(wave, Skill.Average, battles: 1)));

        int[] giants = [10, 20, 30, 40, 50];
        var first = giants.Sum(wave => Wins(wave, Skill.Average, battles: 6));
        var later = giants.Sum(wave => Wins(wave, Skill.Average, battles: 6, moreUpgrades: 3));
        Assert.InRange(first, 5, 25);
        Assert.InRange(later, 24, 30);
    }

    private static int Wins(int wave, Skill skill, int battles, int moreUpgrades = 0)
    {
        var config = TestConfiguration.Load();
        return Enumerable.Range(0, battles).Count(seed => Match.Play(config, wave, skill, seed, moreUpgrades).IsWon);
    }
}
