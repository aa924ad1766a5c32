using static Tarrowind.LocalServer.Tests.PlainClient;

namespace Tarrowind.LocalServer.Tests.Clans;

/// <summary>What a player finds in clans when all others are samples.</summary>
public sealed class SamplePlayerTests
{
    [Theory]
    [InlineData("GB")]
    [InlineData("de")]
    public async Task Some_samples_live_where_the_server_is(string country)
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null) { Country = country });
        var clan = await TestClan.Found(server, ClanForm(country: country), score: 1);
        await server.UpdatePlayer(clan.Admin, 1, new() { ["Player[country]"] = country });

        var form = new Form { ["user_clan_id"] = clan.Id, ["page"] = 1, ["country"] = country };
        var clans = (await clan.Send(clan.Admin, "clan/local-top", form)).Value["clans"].Items();
        var players = (await server.PlayersTop(clan.Admin, "all_time", country: country)).Value["top"].Items();

        Assert.InRange(clans.Count, 3, 6);
        Assert.True(players.Count >= 10);
        Assert.True((await clan.Send(clan.Admin, "clan/top", form)).Value["country_top"].Items().Count >= 10);
    }
}
