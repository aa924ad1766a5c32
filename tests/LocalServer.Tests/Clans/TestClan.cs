/*
 * Gives tests short methods for the clan commands of the wire protocol. A TestClan is only a
 * handle made of a client, a clan id and a player: Found creates a clan on the server, while the
 * constructor sends nothing and can point to a clan that exists already, as after a restart.
 * Nearly all methods go through Send, which adds the clan id. Some return the whole envelope,
 * whose code the caller checks, others only its value.
 */
namespace Tarrowind.LocalServer.Tests.Clans;

/// <summary>A clan on a server under test, founded and played over the wire.</summary>
public sealed class TestClan(PlainClient client, string id, TestPlayer admin)
{
    public string Id => id;

    public TestPlayer Admin => admin;

    /// <summary>
    /// The score is reported before the clan is created, so that the founder already has it as a
    /// player at that moment. Without settings, the default clan form is used.
    /// </summary>
    public static async Task<TestClan> Found(PlainClient client, Form? settings = null, double score = 0)
    {
        var admin = await client.NewPlayer();
        await client.UpdatePlayer(admin, score);
        var created = await client.Clans(admin, "clan/create", settings ?? PlainClient.ClanForm());
        return new TestClan(client, created.Value.Row("id"), admin);
    }

    /// <summary>Sends a command that is about this clan.</summary>
    public Task<Envelope> Send(TestPlayer player, string path, Form? members = null) =>
        client.Clans(player, path, PlainClient.Merge(new() { ["clan_id"] = id }, members));

    /// <summary>
    /// Returns the envelope unchecked, so that a test can also expect a refusal. Add is the variant
    /// that insists on success.
    /// </summary>
    public Task<Envelope> Join(TestPlayer player, double score = 0) =>
        Send(player, "clan-user/join-clan", new() { ["score"] = score });

    /// <summary>A new player who has joined, or applied if the clan is private.</summary>
    public async Task<TestPlayer> Add(double score = 0)
    {
        var player = await client.NewPlayer();
        Assert.Equal(0, (await Join(player, score)).Code);
        return player;
    }

    /// <param name="verb">"kick", "promote" or "demote".</param>
    public Task<Envelope> AdminDoes(string verb, TestPlayer target) =>
        Send(admin, $"clan-user/{verb}-user", new() { ["player_id"] = target.Id });

    public Task<Envelope> Say(TestPlayer player, string text) =>
        Send(player, "clan-user/send-message", new() { ["message"] = text });

    public Task<Envelope> Report(TestPlayer player, double score, int spheres = 0) =>
        Send(player, "clan-user/update-score", new() { ["score"] = score, ["spheres_count"] = spheres });

    public async Task<JsonNode> View() => (await Send(admin, "clan/view", new() { ["id"] = id })).Value;

    public async Task<JsonNode> Standing(TestPlayer player) => (await Send(player, "clan-user/view")).Value;

    public async Task<JsonNode> MainInfo(TestPlayer player) =>
        (await Send(player, "clan-user/main-info", new() { ["with_top_reward"] = 0 })).Value;

    public async Task<JsonNode> Chat(TestPlayer player, int page = 1, Form? filters = null) =>
        (await Send(player, "clan/get-timeline", PlainClient.Merge(new() { ["page"] = page }, filters))).Value;

    /// <summary>
    /// The timeline starts with its newest item, so this is the first one on page 1. An empty
    /// timeline makes it throw.
    /// </summary>
    public async Task<JsonNode> NewestItem(TestPlayer player) => (await Chat(player))["timeline"]![0]!;

    /// <summary>Asks the clan for resources.</summary>
    /// <returns>The id of the request.</returns>
    public async Task<string> Ask(TestPlayer player, double value)
    {
        Assert.Equal(0, (await Send(player, "clan-user/request-resource", Resource(value))).Code);
        // The reply to the request isn't used for the id. It is read from the newest item of the
        // timeline, so nothing else may be posted to the clan in between.
        return (await NewestItem(player))["info"].Row("request_id");
    }

    /// <summary>
    /// Starts from the same form as Ask, so that the gift is of the resource that was requested.
    /// </summary>
    public Task<Envelope> Give(TestPlayer player, string request, double value) =>
        Send(player, "clan-user/give-resource", new(Resource(value)) { ["request_id"] = request });

    /// <summary>
    /// Puts the donations of all requests in the reply into one flat list, which is empty if nobody
    /// has given anything.
    /// </summary>
    public async Task<List<JsonNode>> Gifts(TestPlayer player) =>
        [.. (await Send(player, "clan-user/check-resource")).Value["requests"].Items()
            .SelectMany(request => request["donations"].Items())];

    public static Form Resource(double value) => new() { ["resource_type"] = 1, ["resource_id"] = 2, ["value"] = value };
}
