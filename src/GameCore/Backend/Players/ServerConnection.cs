using System.Globalization;
using Tarrowind.GameCore.Backend.Players;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.GameServer;

/// <summary>The commands of the game server. Nothing is queued or cached.</summary>
/// <param name="owner">Requests are abandoned when it is destroyed.</param>
/// <param name="server">Base address of the commands.</param>
public sealed class ServerConnection(Behaviour owner, string server, Deployment deployment)
{
    private static readonly Failure noPlayer = new(-1, "Player is 'null'"), noData = new(-1, "No required data");

    /// <summary>Sent with every command. The servers know no desktops, so the system is given as Android.</summary>
    private static readonly (string, JSONNode)[] program = [("os", "and"), ("rev", AppVersion.Name)];

    private PlayersManager Players
    {
        get => field ?? throw new InvalidOperationException("The game has not injected its players manager.");
        set;
    }

    public void Inject(PlayersManager playersManager) => Players = playersManager;

    /// <summary>Gives the player an id and a private key.</summary>
    public async Task<Reply<LocalPlayer>> CreatePlayer(LocalPlayer? player) => player == null ? noPlayer : await Do(
        "player/create", Sign(""), player.ParseServerData);

    /// <param name="updateId">Generated if empty.</param>
    public async Task<Reply<UpdatePlayerData>> UpdatePlayer(LocalPlayer? player, string? recalcId, string? updateId) =>
        player is not { Id: not "" } ? noPlayer : await Do(
            "player/update",
            [
                // Form would add the program's fields at the end, but here they must come before the ids.
                .. Sign(player.Id + Text(player.Score) + player.PrivateKey), .. Fields(player), .. program,
                ("recalc_id", recalcId), ("update_id", string.IsNullOrEmpty(updateId) ? $"{Guid.NewGuid()}" : updateId),
            ],
            static reply => new UpdatePlayerData(reply));

    /// <returns>Null for a player whom the server does not know.</returns>
    public async Task<Reply<IPlayer?>> GetPlayerById(string? playerId, string? currentUserId = null) =>
        (await GetPlayersByIds(playerId == null ? [] : [playerId], currentUserId)).Select(static found => found.FirstOrDefault());

    /// <param name="seconds">Time-out, if not the usual one.</param>
    /// <returns>Only the players that the server knows.</returns>
    public Task<Reply<List<IPlayer>>> GetPlayersByIds(
        IReadOnlyList<string>? playerIds, string? currentUserId = null, int? seconds = null) =>
        GetPlayers("player/getByIds", ("curuser_id", currentUserId), "player_ids", playerIds, seconds);

    /// <param name="network">"fb" or "vk".</param>
    public Task<Reply<List<IPlayer>>> GetPlayersBySocialIds(string network, IReadOnlyList<string>? socialIds) =>
        GetPlayers("player/getBySoc", ("network", network), "soc_id", socialIds);

    /// <param name="page">From 1.</param>
    /// <param name="timeType">"all_time", "weekly" or "daily".</param>
    /// <param name="country">Empty for the whole world.</param>
    public async Task<Reply<UserTopResponse>> GetUsersTop(
        string? playerId, string? playerPrivateKey, int page, string? timeType, string? country) =>
        string.IsNullOrEmpty(playerId) || string.IsNullOrEmpty(playerPrivateKey) || string.IsNullOrEmpty(timeType)
            ? noData
            : await Ask(
                "top/get-timed-top",
                [
                    ("player_id", playerId), ("type", timeType), ("page", page), ("country", country),
                    .. Sign(playerId + playerPrivateKey),
                ],
                static reply => new UserTopResponse(reply));

    public Task<Reply<LeagueResponse>> GetLeague(string? currentUserId) => Ask(
        "player/get-league", [("player_id", currentUserId)], reply => new LeagueResponse(reply, Players));

    public Task<Reply<NetworkSuccessAnswer>> ActivateLeagues(string playerId, double score, string privateKey) => Ask(
        "player/activate-leagues",
        [.. Sign(playerId + Text(score) + privateKey), ("player_id", playerId), ("score", Text(score))],
        static reply => NetworkSuccessAnswer.From(reply["success"]));

    private async Task<Reply<List<IPlayer>>> GetPlayers(
        string path, (string, JSONNode) context, string name, IReadOnlyList<string>? ids, int? seconds = null) =>
        ids is not { Count: > 0 } ? new List<IPlayer>() : await Ask(
            path, [context, (name, JSONNode.Array(ids.Select(static id => (JSONNode)id)))],
            reply => reply["players"].Select(Players.CreateServerPlayer).ToList<IPlayer>(), seconds);

    private IEnumerable<(string, JSONNode)> Fields(LocalPlayer player) =>
    [
        ("Player[player_id]", player.Id), ("Player[nick]", player.Nick), ("Player[and_token]", player.Token),
        ("Player[icon]", player.Icon), ("Player[country]", player.Country), ("Player[crystals]", player.HardCurrency),
        ("Player[score]", Text(player.Score)), ("Player[data]", Players.GenerateGameData(player)),
        .. player.Networks.SelectMany(static (account, i) => new (string, JSONNode)[]
        {
            ($"Player[soc][{i}][network]", account.Network), ($"Player[soc][{i}][soc_id]", account.Id),
        }),
    ];

    /// <summary>Formats a number for the request and its signature alike, so that the server can check the signature.</summary>
    private static string Text(double number) => number.ToString("G15", CultureInfo.InvariantCulture);

    private (string, JSONNode)[] Sign(string text) => RequestSigning.Sign(text, deployment.GameSecret);

    /// <summary>Sends a command that changes the player's record. If it is sent again, the server runs it only once.</summary>
    private Task<Reply<T>> Do<T>(string path, IEnumerable<(string, JSONNode)> fields, Func<JSONNode, T> read) =>
        Ask(path, fields, read, commandId: $"{Guid.NewGuid()}");

    private async Task<Reply<T>> Ask<T>(string path, IEnumerable<(string, JSONNode)> fields, Func<JSONNode, T> read,
        int? seconds = null, string? commandId = null)
    {
        var request = new NetworkApiRequest($"{server}/{path}", Form(fields))
        {
            IsRepeatable = deployment.KnowsRepeats, CommandId = commandId,
        };
        request.RequestTimeout = seconds ?? request.RequestTimeout;
        return (await request.Send(owner)).Select(read);
    }

    /// <param name="fields">In the order in which they are sent. Empty texts are left out.</param>
    private static JSONNode Form(IEnumerable<(string, JSONNode Value)> fields) => JSONNode.Of(
        [.. fields.Where(static field => field.Value is not { Kind: JSONKind.String, Text: null or "" }), .. program]);
}
