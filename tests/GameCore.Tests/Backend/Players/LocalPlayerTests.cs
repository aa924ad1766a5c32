/*
 * Checks how a local player derives weekly figures from its running totals, and that its state
 * survives being written to JSON and read back. Days are passed in as Unix times, so no clock is
 * involved.
 */
using Tarrowind.GameCore.Backend.Players;

namespace Tarrowind.GameCore.Tests.Backend.Players;

public class LocalPlayerTests
{
    /// <summary>Unix time on day 0 of the cases below.</summary>
    private const long Start = 1_700_000_000;

    [Theory]
    [InlineData("0", 0)]
    [InlineData("0 0", 0)]
    [InlineData("0 1", 10)]
    [InlineData("0 3", 10)]
    [InlineData("0 1 2 3 4 5 6", 60)]
    [InlineData("0 1 2 3 4 5 6 7", 60)]
    [InlineData("0 1 2 3 4 5 6 8", 50)]
    [InlineData("0 3 10", 0)]
    [InlineData("0 3 9", 10)]
    [InlineData("3 2", 0)]
    [InlineData("3000 1 2 3", 20)]
    public void The_week_counts_from_the_end_of_its_first_day(string days, double expected)
    {
        // The expected value is the score now less the score at the end of the earliest visited
        // day at most six days back. For "0 1 2 3 4 5 6 8" that is 80 less the 30 of day 2. Days
        // later than the current one drop out, so "3000 1 2 3" gives 40 less the 20 of day 1.
        var player = new LocalPlayer();
        foreach (var day in days.Split(' ').Select(long.Parse))
        {
            player.Score += 10;
            player.UpdateWeeklyScore(Start + day * DateUtils.SecondsInDay);
            // Saves and loads the player every day, as a restart would.
            player = new LocalPlayer(JSONNode.Parse(player.ToJson().ToString()));
        }

        Assert.Equal(expected, player.WeeklyScore);
    }

    [Fact]
    public void Spheres_from_before_a_reset_do_not_count_against_the_week()
    {
        var player = new LocalPlayer { Spheres = 50 };
        player.UpdateWeeklyScore(Start);

        // The week began at 50 spheres. Unless the reset also moves that starting point, the week
        // would come to 3 - 50 = -47.
        player.ResetSpheres();
        player.Spheres += 3;
        player.UpdateWeeklyScore(Start + DateUtils.SecondsInDay);

        Assert.Equal((3, 3), (player.Spheres, player.WeeklySpheres));
    }

    [Fact]
    public void League_tokens_and_linked_accounts_survive_the_save()
    {
        var saved = new LocalPlayer { League = 3, LeaguePlace = 12, Token = "push", ClanJoinToken = "owls" };
        saved.Networks.Add(new SocialNetworkData("fb", "17"));

        var read = new LocalPlayer(JSONNode.Parse(saved.ToJson().ToString()));

        Assert.Equal((3, 12, "push", "owls"), (read.League, read.LeaguePlace, read.Token, read.ClanJoinToken));
        Assert.Equal(saved.Networks, read.Networks);
    }
}
