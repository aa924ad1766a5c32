using System.Globalization;
using Tarrowind.GameCore.Backend.Players;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.GameServer;

/// <summary>The commands of the game server. None is queued, repeated or cached; each ends in one of its callbacks.</summary>
/// <param name="owner">Its frames drive the requests.</param>
/// <param name="server">The address that the commands' paths are added to.</param>
public sealed class ServerConnection(Behaviour owner, string server, string secret)
{
    private const string NoPlayer = "Player is 'null'";

    private PlayersManager Players
    {
        get => field ?? throw new InvalidOperationException("The game has not injected its players manager.");
        set;
    }

    public void Inject(PlayersManager playersManager) => Players = playersManager;

    /// <summary>Gives the player an id and a private key.</summary>
    public void CreatePlayer(LocalPlayer? player, Block<LocalPlayer> onSuccess, FailBlock? onFail)
    {
        if (player == null)
        {
            onFail.SafeInvoke(-1, NoPlayer);
            return;
        }

        var request = Command("player/create");
        request.Sign("", secret);
        Send(request, response =>
        {
            player.ParseServerData(response);
            onSuccess(player);
        }, onFail);
    }

    /// <param name="updateId">A new one is made up when it is empty.</param>
    public void UpdatePlayer(
        LocalPlayer? player, string? recalcId, string? updateId, Block<UpdatePlayerData> onSuccess, FailBlock? onFail)
    {
        if (player is not { Id.Length: > 0 })
        {
            onFail.SafeInvoke(-1, NoPlayer);
            return;
        }

        var request = Command("player/update");
        request.Sign(player.Id + Signed(player.Score) + player.PrivateKey, secret);
        AddPlayer(request, player);
        AddDefaultKeys(request);
        AddUnlessEmpty(request, "recalc_id", recalcId);
        request.AddRequestValue("update_id", string.IsNullOrEmpty(updateId) ? Guid.NewGuid().ToString() : updateId);
        Send(request, response => onSuccess(new UpdatePlayerData(response)), onFail);
    }

    /// <param name="onSuccess">Gets null for a player whom the server does not know.</param>
    public void GetPlayerById(string? playerId, Block<IPlayer?> onSuccess, FailBlock? onFail, string? currentUserId = null) =>
        GetPlayersByIds(playerId == null ? [] : [playerId], found => onSuccess(found.FirstOrDefault()), onFail, currentUserId);

    /// <param name="onSuccess">Gets those whom the server knows.</param>
    public void GetPlayersByIds(
        IReadOnlyList<string>? playerIds, Block<List<IPlayer>> onSuccess, FailBlock? onFail, string? currentUserId = null)
    {
        var request = Command("player/getByIds");
        AddUnlessEmpty(request, "curuser_id", currentUserId);
        GetPlayers(request, "player_ids", playerIds, onSuccess, onFail);
    }

    /// <param name="network">"fb" or "vk".</param>
    public void GetPlayersBySocialIds(
        string network, IReadOnlyList<string>? socialIds, Block<List<IPlayer>> onSuccess, FailBlock? onFail)
    {
        var request = Command("player/getBySoc");
        request.AddRequestValue("network", network);
        GetPlayers(request, "soc_id", socialIds, onSuccess, onFail);
    }

    /// <param name="page">From 1.</param>
    /// <param name="timeType">"all_time", "weekly" or "daily".</param>
    /// <param name="country">Empty for the whole world.</param>
    public void GetUsersTop(string? playerId, string? playerPrivateKey, int page, string? timeType, string? country,
        Block<UserTopResponse> onSuccess, FailBlock? onFail)
    {
        if (string.IsNullOrEmpty(playerId) || string.IsNullOrEmpty(playerPrivateKey) || string.IsNullOrEmpty(timeType))
        {
            onFail.SafeInvoke(-1, "No required data");
            return;
        }

        var request = Command("top/get-timed-top");
        request.AddRequestValue("player_id", playerId);
        request.AddRequestValue("type", timeType);
        request.AddRequestValue("page", page);
        AddUnlessEmpty(request, "country", country);
        request.Sign(playerId + playerPrivateKey, secret);
        Send(request, response => onSuccess(new UserTopResponse(response)), onFail);
    }

    public void GetLeague(string? currentUserId, Block<LeagueResponse> onSuccess, FailBlock? onFail)
    {
        var request = Command("player/get-league");
        AddUnlessEmpty(request, "player_id", currentUserId);
        Send(request, response => onSuccess(new LeagueResponse(response, Players)), onFail);
    }

    public void ActivateLeagues(
        string playerId, double score, string privateKey, Block<NetworkSuccessAnswer> onSuccess, FailBlock? onFail)
    {
        var request = Command("player/activate-leagues");
        request.Sign(playerId + Signed(score) + privateKey, secret);
        request.AddRequestValue("player_id", playerId);
        request.AddRequestValue("score", Signed(score));
        Send(request, response => onSuccess(NetworkSuccessAnswer.From(response["success"])), onFail);
    }

    /// <summary>A number is sent as it is signed, so that the server need not guess how it was rounded.</summary>
    private static string Signed(double number) => number.ToString("G15", CultureInfo.InvariantCulture);

    private static void AddUnlessEmpty(NetworkApiRequest request, string name, string? value)
    {
        if (!string.IsNullOrEmpty(value))
            request.AddRequestValue(name, value);
    }

    /// <summary>The servers know no desktops.</summary>
    private static void AddDefaultKeys(NetworkApiRequest request)
    {
        request.AddRequestValue("os", "and");
        request.AddRequestValue("rev", AppVersion.Name);
    }

    private NetworkApiRequest Command(string path) => new($"{server}/{path}");

    private void AddPlayer(NetworkApiRequest request, LocalPlayer player)
    {
        request.AddRequestValue("Player[player_id]", player.Id);
        AddUnlessEmpty(request, "Player[nick]", player.Nick);
        AddUnlessEmpty(request, "Player[and_token]", player.Token);
        AddUnlessEmpty(request, "Player[icon]", player.Icon);
        AddUnlessEmpty(request, "Player[country]", player.Country);
        request.AddRequestValue("Player[crystals]", player.HardCurrency);
        request.AddRequestValue("Player[score]", Signed(player.Score));
        request.AddRequestValue("Player[data]", Players.GenerateGameData(player));
        foreach (var (index, account) in player.Networks.Index())
        {
            request.AddRequestValue($"Player[soc][{index}][network]", account.Network);
            request.AddRequestValue($"Player[soc][{index}][soc_id]", account.Id);
        }
    }

    private void GetPlayers(
        NetworkApiRequest request, string name, IReadOnlyList<string>? ids, Block<List<IPlayer>> onSuccess, FailBlock? onFail)
    {
        if (ids is not { Count: > 0 })
        {
            onSuccess([]);
            return;
        }

        request.AddRequestValue(name, JSONNode.Array(ids.Select(static id => (JSONNode)id)));
        Send(request, response => onSuccess([.. response["players"].Select(Players.CreateServerPlayer)]), onFail);
    }

    private void Send(NetworkApiRequest request, Block<JSONNode> onSuccess, FailBlock? onFail)
    {
        AddDefaultKeys(request);
        request.Send(owner).Report(onSuccess, onFail);
    }
}
