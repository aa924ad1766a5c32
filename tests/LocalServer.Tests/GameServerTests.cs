/*
 * Checks the player commands of the game: updating a player, looking players up, and the top lists
 * by period and country. Each test starts its own server, makes players with NewPlayer and reads
 * the replies through PlainClient's methods. Refusals come as a code in the envelope, so tests
 * compare codes instead of catching exceptions. The clock moves only when a test calls Advance.
 */
namespace Tarrowind.LocalServer.Tests;

public sealed class GameServerTests
{
    [Fact]
    public async Task Others_see_what_a_player_reported_and_nothing_private()
    {
        await using var server = await ServerUnderTest.Start();
        var ann = await server.NewPlayer();
        var bob = await server.NewPlayer();
        await server.UpdatePlayer(ann, 5, new()
        {
            ["Player[nick]"] = "Ann \"'); DROP--",
            ["Player[country]"] = "DE",
            ["Player[data]"] = """{"battle_points":4}""",
        });
        // This update leaves out nick, country and data. The reply below must still have them, so
        // an update keeps what it doesn't mention.
        await server.UpdatePlayer(ann, 12.5, new() { ["Player[soc][0][network]"] = "fb", ["Player[soc][0][soc_id]"] = "77" });

        var byIds = await server.Post(
            "/game/player/getByIds",
            new Form { ["player_ids[0]"] = bob.Id, ["player_ids[1]"] = "none", ["player_ids[2]"] = ann.Id });
        var bySocial = await server.Post("/game/player/getBySoc", new Form { ["network"] = "fb", ["soc_id[0]"] = "77" });

        // The players come in the order of the question, Bob before the older Ann, and the unknown
        // id is left out without an error.
        Assert.Equal($"{bob.Id} {ann.Id}", byIds.Value["players"].Column("player_id"));
        var seen = Assert.Single(bySocial.Value["players"].Items());
        // The quotes and the SQL in the nick come back unchanged, and the country in small
        // letters.
        Assert.Equal($"Ann \"'); DROP-- de 12.5 {server.Now}", seen.Row("nick", "country", "score", "time"));
        Assert.Equal(4, (int)seen["data"]!["battle_points"]!);
        Assert.DoesNotContain(ann.Key, byIds.Value.ToJsonString());
    }

    [Theory]
    [InlineData("Player[player_id]", "123", ErrorCodes.UnknownPlayer)]
    [InlineData("Player[score]", "6", ErrorCodes.BadSignature)]
    [InlineData("Player[score]", "NaN", ErrorCodes.Malformed)]
    [InlineData("Player[score]", "-1", ErrorCodes.Malformed)]
    [InlineData("Player[nick]", "a nickname that goes on and on, far beyond what any field would take", ErrorCodes.Malformed)]
    [InlineData("Player[data]", "[1]", ErrorCodes.Malformed)]
    [InlineData("Player[data]", """{"a":1,"a":2}""", ErrorCodes.Malformed)]
    [InlineData("Player[data]", """{"a":"\ud800"}""", ErrorCodes.Malformed)]
    [InlineData("Player[data]", """{"\ud800":1}""", ErrorCodes.Malformed)]
    public async Task A_wrong_update_is_refused_and_changes_nothing(string member, string? value, int code)
    {
        await using var server = await ServerUnderTest.Start();
        var player = await server.NewPlayer();
        var before = server.Dump();

        // UpdatePlayer signs for score 5, and the member then replaces what was signed. A score of
        // 6 therefore fails on its signature, but NaN and -1 are reported as malformed, so the
        // form of a value is checked before its signature.
        Assert.Equal(code, (await server.UpdatePlayer(player, 5, new() { [member] = value })).Code);
        Assert.Equal(before, server.Dump());
    }

    /// <summary>The limit is for the length sent to other players, in which an accented letter takes six bytes.</summary>
    [Theory]
    [InlineData(681, 0)]
    [InlineData(682, ErrorCodes.Malformed)]
    public async Task Game_data_is_as_long_as_it_is_sent(int accentedLetters, int code)
    {
        await using var server = await ServerUnderTest.Start();
        // The frame around the letters has 8 characters. 681 letters make 681 * 6 + 8 = 4094
        // bytes, which pass, and 682 make 4100, which don't.
        var data = $$"""{"a":"{{new string('é', accentedLetters)}}"}""";

        Assert.Equal(code, (await server.UpdatePlayer(await server.NewPlayer(), 5, new() { ["Player[data]"] = data })).Code);
    }

    [Fact]
    public async Task Nobody_signs_for_another_player()
    {
        await using var server = await ServerUnderTest.Start();
        // Both the id and the key are real, but they belong to two different players.
        var forged = await server.NewPlayer() with { Key = (await server.NewPlayer()).Key };
        var leagues = PlainClient.Signed("game", $"{forged.Id}5{forged.Key}", new() { ["player_id"] = forged.Id, ["score"] = 5 });

        Envelope[] replies =
        [
            await server.UpdatePlayer(forged, 5),
            await server.PlayersTop(forged, "daily"),
            await server.Post("/game/player/activate-leagues", leagues),
            await server.Post("/game/player/create", PlainClient.Signed("clans", "", [])),
        ];

        Assert.All(replies, reply => Assert.Equal(ErrorCodes.BadSignature, reply.Code));
    }

    [Fact]
    public async Task The_top_is_paged_with_ties_to_the_older_player_and_ends_in_an_empty_page()
    {
        await using var server = await ServerUnderTest.Start();
        List<TestPlayer> players = [];
        for (var i = 0; i < 23; i++)
        {
            players.Add(await server.NewPlayer());
            // Player 22 leads with 9 and the others tie at 5. Players 1, 11 and 21 are French.
            await server.UpdatePlayer(players[i], i == 22 ? 9 : 5, new() { ["Player[country]"] = i % 10 == 1 ? "fr" : "de" });
        }

        var second = (await server.PlayersTop(players[1], "all_time", page: 2)).Value;
        var french = (await server.PlayersTop(players[0], "all_time", country: "FR")).Value;

        // Player 22 has place 1 and players 0 to 21 have places 2 to 23, oldest first. A page
        // holds 20, so page 2 begins at place 21 with player 19.
        Assert.Equal($"{players[19].Id} {players[20].Id} {players[21].Id}", second["top"].Column("player_id"));
        Assert.Equal(("21 22 23", "3 5"), (second["top"].Column("place"), second["player_stat"].Row("place", "score")));
        // Places are counted anew within a country. The one who asks is German and so has place 0,
        // which stands for no place in this list.
        Assert.Equal(("1 2 3", "0"), (french["top"].Column("place"), french["player_stat"].Row("place")));
        Assert.Empty((await server.PlayersTop(players[0], "all_time", page: 3)).Value["top"].Items());
    }

    [Theory]
    [InlineData("daily", 0, "4")]
    [InlineData("daily", 1, "")]
    [InlineData("weekly", 6, "7")]
    [InlineData("weekly", 7, "")]
    [InlineData("all_time", 7, "14")]
    public async Task Gains_count_only_in_their_period(string type, int daysLater, string scores)
    {
        await using var server = await ServerUnderTest.Start();
        var player = await server.NewPlayer();
        await server.UpdatePlayer(player, 10);
        server.Advance(days: 1);
        await server.UpdatePlayer(player, 11);
        // The score was 10 at the end of the day before, so the daily gain is 14 - 10 = 4. The
        // weekly score isn't calculated but taken from the game data, hence 7.
        await server.UpdatePlayer(player, 14, new() { ["Player[data]"] = """{"core_weekly_score":7}""" });

        server.Advance(days: daysLater);
        var top = (await server.PlayersTop(player, type)).Value;

        // Once the period is over the player is missing from the list, and the own place is 0
        // instead of 1.
        Assert.Equal((scores, scores == "" ? "0" : "1"), (top["top"].Column("score"), top["player_stat"].Row("place")));
    }
}
