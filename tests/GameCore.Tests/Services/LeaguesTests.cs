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
        read.FromJson(JSONNode.Array(1));

        Assert.Equal((2, 30, 40, true),
            (read.RewardTakenCount, (long)read.OldRewardTime, (long)read.RewardTime, read.IsLeaguesActivated));
    }
}
