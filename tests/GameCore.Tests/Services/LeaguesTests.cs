/*
 * Checks that league state survives being written to JSON and read back, and that league
 * parameters are read from JSON with their list of fake players.
 */
using Tarrowind.GameCore.Features.Leagues;

namespace Tarrowind.GameCore.Tests.Services;

public class LeaguesTests
{
    [Fact]
    public void The_rewards_survive_the_save_and_anything_but_an_object_leaves_them_alone()
    {
        var saved = new State { RewardTakenCount = 2, OldRewardTime = 30, RewardTime = 40, IsLeaguesActivated = true };
        var read = new State();

        read.FromJson(JSONNode.Parse(saved.ToJson().ToString()));
        // An array is not an object, so this second read must keep the values from the first and
        // not reset them.
        read.FromJson(JSONNode.Array(1));

        Assert.Equal((2, 30, 40, true),
            (read.RewardTakenCount, (long)read.OldRewardTime, (long)read.RewardTime, read.IsLeaguesActivated));
    }

    [Fact]
    public void The_parameters_bring_the_players_that_fill_a_league()
    {
        var data = new LeagueData(JSONNode.Parse("""
            {"enabled":true,"invalidate_interval":60,"first_reward_delay":70,"ongoing_reward_delay":80,"league_player_count":2,
             "league_fake_players":[{"nick":"Otto","score":5}]}
            """));

        Assert.Equal((true, 60, 70, 80, 2),
            (data.Enabled, data.InvalidateInterval, data.FirstRewardDelay, data.OngoingRewardDelay, data.PlayerCountInLeague));
        Assert.Equal([("Otto", 5)], data.FakePlayers!.Select(static player => (player.Nick, player.Score)));
        // Without parameters the list is null and not empty, so code that uses it has to check for
        // null.
        Assert.Null(new LeagueData(JSONNode.Null()).FakePlayers);
    }
}
