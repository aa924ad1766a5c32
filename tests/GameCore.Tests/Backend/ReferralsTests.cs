/*
 * Checks the referral client against a test server, and its mock without one. The constructor
 * starts a game, registers a player and records one installation for that player, so a loaded list
 * begins with one reward that can be taken. The helpers wait for the replies while the host plays
 * on.
 */
using Tarrowind.GameServer;
using Tarrowind.Referals;

namespace Tarrowind.GameCore.Tests.Backend;

public sealed class ReferralsTests : IDisposable
{
    private readonly TestServer server = new();
    private readonly OnlineGame game;
    private readonly IReferralsModule referrals;
    private readonly string player;

    public ReferralsTests()
    {
        game = new OnlineGame(server);
        referrals = game.Features.Referrals()!.Referrals;
        var connection = game.Features.GameServer()!.Connection;
        player = game.Host.Await(connection.CreatePlayer(new())).Value!.Id;
        server.Services.Referrals.AddInstallation(player, "friend");
    }

    [Fact]
    public void The_link_is_loaded_once_and_the_list_once_in_its_period()
    {
        var link = Link().Value;
        var list = List().Value;
        // This installation comes after the list was loaded, so it must stay unseen until the list
        // is loaded again.
        server.Services.Referrals.AddInstallation(player, "another friend");

        Assert.StartsWith(server.Services.Address, link);
        Assert.Equal((link, list), (Link().Value, List().Value));
        // One request for the link and one for the list; the second pair of calls above was
        // answered from memory.
        Assert.Equal(2, server.Requests.To("/referrals").Count);
        // Outlasts the period of the list, so the next call asks the server and finds both
        // installations.
        game.Host.Pause(320);
        Assert.Equal(2, List().Value!.NotTakenCount);
    }

    [Fact]
    public void A_taken_reward_leaves_the_list()
    {
        var list = List().Value!;

        Assert.Equal(50, referrals.CalculateReward(Take(list).Value!.RewardCount));
        // Taking the reward changes the list already in hand; nothing is loaded again.
        Assert.Equal(0, list.NotTakenCount);
    }

    [Theory, MemberData(nameof(TestServer.Failures), MemberType = typeof(TestServer)), InlineData("wrong check value")]
    public void A_failing_server_gives_no_reward(string failure)
    {
        var list = List().Value!;
        // Set after the list is loaded, so that it is the taking that fails. The reward must then
        // stay in the list, where it can be tried again.
        server.Faults.Set("/referrals", TestServer.FaultOf(failure));

        Assert.False(Take(list).Succeeded);
        Assert.Equal(1, list.NotTakenCount);
    }

    [Fact]
    public void The_mock_makes_up_what_the_screens_can_show()
    {
        // The fixed seed gives the same made-up rewards in every run.
        IReferralsModule mock = new ReferralsModuleMock(new ReferralsParameters("", -5, 0), server.Clock, new Random(1));

        var answer = game.Host.Await(mock.TakeReward(null, null)).Value!;

        Assert.Equal(answer.RewardCount, answer.Rewards.Count);
        Assert.All(answer.Rewards, item => Assert.InRange(item.InstallTimestamp, 1, game.Clock.ActualTime));
        Assert.Equal(0, mock.CalculateReward(answer.RewardCount));
        var list = game.Host.Await(mock.LoadRewardInformation(null)).Value!;
        Assert.NotEmpty(list.RewardedItems);
        // The left side is awaited first, so the property is read after the link has been loaded.
        Assert.Equal(game.Host.Await(mock.LoadLink(null)).Value, mock.ConnectionLink);
    }

    public void Dispose() => server.Dispose();

    private Reply<string> Link() => game.Host.Await(referrals.LoadLink(player));

    private Reply<RewardInformation> List() => game.Host.Await(referrals.LoadRewardInformation(player));

    private Reply<RewardTakeAnswer> Take(RewardInformation list) =>
        game.Host.Await(referrals.TakeReward(player, list.RewardedItems[0].InstallationId));
}
