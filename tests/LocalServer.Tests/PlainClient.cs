global using Form = System.Collections.Generic.Dictionary<string, object?>;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Tarrowind.LocalServer.Tests;

public sealed record TestPlayer(string Id, string Key);

public sealed record Envelope(int Code, JsonNode? Response)
{
    /// <summary>The response of a command that must have succeeded.</summary>
    public JsonNode Value =>
        Code == 0 && Response != null ? Response : throw new InvalidOperationException($"Refused with {Code}");
}

/// <summary>Builds requests by hand, so that it can send what the game's clients never would. The bench uses it too.</summary>
public class PlainClient(string address) : IDisposable
{
    public const string RandKey = "ab12cd";

    private static readonly JsonNode deployment =
        JsonNode.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "config", "deployment.json")))!;

    /// <summary>
    /// How each clans command is signed. Signer is the field with the id of the player whose key is used; null for no key. Over
    /// lists the signed fields. For commands that aren't listed, both are player_id.
    /// </summary>
    private static readonly Dictionary<string, (string? Signer, string Over)> clanSignatures = new()
    {
        ["clan/create"] = ("clan[player_id]", "clan[player_id]"),
        ["clan/update"] = ("admin_id", "clan[id] admin_id"),
        ["clan/delete"] = ("admin_id", "admin_id clan_id"),
        ["clan-user/main-info"] = (null, "player_id"),
        ["clan-user/join-clan"] = ("player_id", "player_id clan_id"),
        ["clan-user/leave-clan"] = ("player_id", "player_id clan_id"),
        ["clan-user/kick-user"] = ("admin_id", "clan_id admin_id"),
        ["clan-user/promote-user"] = ("admin_id", "clan_id admin_id"),
        ["clan-user/demote-user"] = ("admin_id", "clan_id admin_id"),
        ["clan/incoming-players"] = (null, "clan_id admin_id"),
        ["clan-user/update-score"] = ("player_id", "player_id clan_id score"),
        ["clan/view"] = (null, "id"),
        ["clan/top"] = (null, "user_clan_id"),
        ["clan/local-top"] = (null, "user_clan_id"),
        ["clan/newbies-top"] = (null, "user_clan_id"),
        ["clan/get-timeline"] = (null, "player_id clan_id"),
        ["chat/send"] = ("player_id", "player_id country"),
        ["chat/read-region"] = ("player_id", "player_id country"),
        ["clan/spend-perk"] = ("player_id", "player_id perk_id"),
        ["clan-user/give-resource"] = ("player_id", "player_id request_id"),
        ["clan-user/battle-info"] = (null, "battle_id"),
        ["clan-user/battle-top-users"] = (null, "battle_id"),
        ["clan-user/grab-battle-reward"] = ("player_id", "player_id battle_id"),
    };

    public HttpClient Http { get; } = new(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(address) };

    public static string Secret(string service, string name = "secret") => (string)deployment[service]![name]!;

    public static string Md5(string text) => Md5(Encoding.UTF8.GetBytes(text));

    public static string Md5(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    /// <summary>Adds the signature that game server, referrals and save exchange require.</summary>
    public static Form Signed(string service, string text, Form form) =>
        new(form) { ["rand_key"] = RandKey, ["key"] = Md5(RandKey + text + Secret(service)) };

    public static FormUrlEncodedContent Encode(Form form) => new(form
        .Where(member => member.Value != null)
        .Select(member => KeyValuePair.Create(member.Key, Text(member.Value))));

    /// <summary>Fails unless the status is a success.</summary>
    public async Task<Envelope> Post(string path, HttpContent body)
    {
        using var reply = await Http.PostAsync(path, body);
        var envelope = JsonNode.Parse(await reply.EnsureSuccessStatusCode().Content.ReadAsStringAsync())!;
        return new Envelope((int)envelope["error_code"]!, envelope["response"]);
    }

    public Task<Envelope> Post(string path, Form form) => Post(path, Encode(form));

    public async Task<JsonNode> Get(string path) => JsonNode.Parse(await Http.GetStringAsync(path))!;

    public async Task<TestPlayer> NewPlayer()
    {
        var created = (await Post("/game/player/create", Signed("game", "", []))).Value;
        return new TestPlayer((string)created["player_id"]!, (string)created["privk"]!);
    }

    public Task<Envelope> UpdatePlayer(TestPlayer player, double score, Form? more = null)
    {
        var form = new Form { ["Player[player_id]"] = player.Id, ["Player[score]"] = score };
        return Post("/game/player/update", Signed("game", player.Id + Text(score) + player.Key, Merge(form, more)));
    }

    public Task<Envelope> PlayersTop(TestPlayer player, string type, int page = 1, string? country = null) => Post(
        "/game/top/get-timed-top",
        Signed("game", player.Id + player.Key,
            new() { ["player_id"] = player.Id, ["type"] = type, ["page"] = page, ["country"] = country }));

    /// <summary>Sends a clans command in the player's name, signed as that command requires.</summary>
    public Task<Envelope> Clans(TestPlayer player, string path, Form? members = null)
    {
        var (signer, over) = clanSignatures.GetValueOrDefault(path, ("player_id", "player_id"));
        var form = Merge(new() { ["player_id"] = player.Id, ["admin_id"] = player.Id, ["cur_player_id"] = player.Id }, members);
        if (path == "clan/create")
            form.TryAdd("clan[player_id]", player.Id);

        var isOthersView = path == "clan-user/view" && !Equals(form["player_id"], form["cur_player_id"]);
        var text = string.Concat(over.Split(' ').Select(name => Text(form.GetValueOrDefault(name))));
        form.TryAdd("rand_key", RandKey);
        form.TryAdd("key", Md5(text + RandKey + (signer == null || isOthersView ? "" : player.Key) + Secret("clans")));
        return Post($"/clans/{path}", form);
    }

    public static Form Merge(Form form, Form? changes)
    {
        var merged = new Form(form);
        foreach (var (name, value) in changes ?? [])
            merged[name] = value;
        return merged;
    }

    public static Form ClanForm(
        string title = "Night Owls", bool isPublic = true, string country = "de", int requirement = 0) =>
        new()
        {
            ["clan[title]"] = title,
            ["clan[description]"] = "",
            ["clan[is_public]"] = isPublic ? 1 : 0,
            ["clan[icon]"] = """{"t":0,"id":3}""",
            ["clan[country]"] = country,
            ["clan[join_requirement]"] = requirement,
        };

    public void Dispose() => Http.Dispose();

    private static string Text(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
