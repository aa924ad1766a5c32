using Tarrowind.GameCore.Backend.Players;
using Tarrowind.GameServer;

namespace Tarrowind.Bulwarth.Core;

/// <summary>Registers the player with the game server, keeps its record of them up to date, and saves their identity.</summary>
public sealed class GamePlayersManager : PlayersManager, ISaveable
{
    private const string saveKey = "playerData", playerKey = "player", recalcIdKey = "rclc_id", updateIdKey = "updt_id",
        battlePointsKey = "battle_points", formerKey = "former";

    private const int MostFormerIdentities = 8;

    /// <summary>Time-out in seconds for looking up a known player. The game can start without the answer.</summary>
    private const int IdentitySeconds = 3;

    /// <summary>Seconds between background attempts to identify the player to the game server.</summary>
    private const float SearchInterval = 20;

    private readonly IBattleSaveState battles;
    private readonly ShoppingManager shopping;
    private readonly ISaveProvider saves;
    private readonly ChronometerFeature clock;
    private readonly ServerConnection server;
    private readonly bool noInternet;
    private readonly string recalcId, updateId;
    private readonly Subject<Null> onPlayerValidated = new(), onPlayerUpdate = new();

    /// <summary>The player's identities on other servers, latest first. Returning to a server restores name and clan.</summary>
    private readonly List<LocalPlayer> former;

    private Task updating = Task.CompletedTask;

    /// <summary>The game server has confirmed the player's identity in this run, and has refused no update since.</summary>
    private bool isKnown;

    /// <param name="noInternet">The backend can't be reached, so the start doesn't wait for the game server either.</param>
    public GamePlayersManager(IBattleSaveState battles, ShoppingManager shopping, ISaveProvider saves, ChronometerFeature clock,
        ServerConnection server, bool noInternet)
    {
        this.battles = battles;
        this.shopping = shopping;
        this.saves = saves;
        this.clock = clock;
        this.server = server;
        this.noInternet = noInternet;
        var data = saves.GetSaveDataByKey(saveKey)?.Data ?? JSONNode.Object();
        Player = new LocalPlayer(data[playerKey]);
        former = [.. data[formerKey].Select(static player => new LocalPlayer(player))];
        recalcId = data[recalcIdKey].TextOr("");
        updateId = data[updateIdKey].TextOr("");
        server.Inject(this);
    }

    /// <summary>Raised once the player has an identity, and again whenever the game server confirms it after the start.</summary>
    public Observable<Null> OnPlayerValidated => onPlayerValidated;

    /// <summary>Raised by <see cref="UpdatePlayer"/>, before the server has confirmed the new profile.</summary>
    public Observable<Null> OnPlayerUpdate => onPlayerUpdate;

    public LocalPlayer Player { get; private set; }

    /// <summary>Waves won, always up to date, unlike the score in <see cref="Player"/>.</summary>
    public double Score => battles.Level;

    /// <summary>The player has an identity from a game server.</summary>
    public bool IsPlayerValidated { get; private set; }

    /// <summary>
    /// Identifies or registers the player. If no server can do that, they play with their saved identity, or without any.
    /// </summary>
    public async Task<Reply<Null>> ValidatePlayer()
    {
        if (clock is { IsValid: false, IsOffline: false })
            return Failure.Unknown;
        if (!noInternet)
            await Identify();
        if (Player.Id.Length > 0 && !IsPlayerValidated)
            Accept();
        return Null.Value;
    }

    /// <summary>
    /// Identifies the player in the background whenever the game server doesn't know them. The clans need a known player and a
    /// confirmed time.
    /// </summary>
    public async Task IdentifyLater(Behaviour owner)
    {
        while (true)
        {
            var wasReady = isKnown && clock.IsValid;
            await owner.WaitFor(Wait.RealSeconds(SearchInterval));
            if (!isKnown)
                await Identify();
            if (!wasReady && isKnown && clock.IsValid)
                Publish();
        }
    }

    /// <summary>Changes the player's profile. If the server doesn't confirm it, the old one is restored.</summary>
    public async Task<Reply<Null>> UpdatePlayer(string nickname, string icon, string country)
    {
        if (!IsPlayerValidated)
            return Failure.Unknown;
        var before = (Player.Nick, Player.Icon, Player.Country);
        Player.Nick = nickname;
        Player.Icon = icon;
        Player.Country = country;
        var sending = Send();
        onPlayerUpdate.OnNext(Null.Value);
        var reply = await sending;
        if (!reply.Succeeded && (Player.Nick, Player.Icon, Player.Country) == (nickname, icon, country))
        {
            Player.Nick = before.Nick;
            Player.Icon = before.Icon;
            Player.Country = before.Country;
        }
        return reply;
    }

    /// <summary>Sends the server the player's token for push messages, unless it's empty or unchanged.</summary>
    public async Task<Reply<Null>> UpdateToken(string? token)
    {
        if (string.IsNullOrEmpty(token) || token == Player.Token)
            return Null.Value;
        Player.Token = token;
        return await Send();
    }

    /// <summary>Updates the score and the badges that others see.</summary>
    public void Publish() => Send().Forget();

    public void UpdateClanJoinToken(string token)
    {
        Player.ClanJoinToken = token;
        Send().Forget();
    }

    public void UpdateWeeklyScores() => Player.UpdateWeeklyScore(clock.ActualTime);

    public override JSONNode GenerateGameData(LocalPlayer player)
    {
        var data = base.GenerateGameData(player);
        data[battlePointsKey] = 0;
        return data;
    }

    public SaveData ToSaveData()
    {
        var data = JSONNode.Object();
        data[playerKey] = Player.ToJson();
        data[recalcIdKey] = recalcId;
        data[updateIdKey] = updateId;
        if (former.Count > 0)
            data[formerKey] = JSONNode.Array(former.Select(static player => player.ToJson()));
        return new SaveData(saveKey, data);
    }

    protected override ServerPlayer CreateInstance() => new();

    private async Task Identify()
    {
        Refresh();
        if (Player.Id.Length > 0)
        {
            isKnown = await FindIdentity();
            if (isKnown && IsPlayerValidated)
                onPlayerValidated.OnNext(Null.Value);
        }
        // The reply may lack an id.
        else if ((await server.CreatePlayer(Player)).Succeeded && Player.Id.Length > 0)
        {
            isKnown = true;
            Accept();
        }
    }

    private void Accept()
    {
        IsPlayerValidated = true;
        saves.AddSaveable(this);
        onPlayerValidated.OnNext(Null.Value);
    }

    /// <summary>
    /// Finds an identity of the player that this server knows, or registers a new one. The save may come from another machine, or
    /// outlive the server's data. On failure nothing changes.
    /// </summary>
    /// <returns>Whether this server knows the player now.</returns>
    private async Task<bool> FindIdentity()
    {
        string[] ids = [Player.Id, .. former.Select(static player => player.Id)];
        var known = await server.GetPlayersByIds(ids, seconds: IdentitySeconds);
        if (!known.Succeeded)
            return false;

        // If the server knows several identities, the player was once registered again by mistake. The oldest one wins, as it may
        // be in a clan.
        var next = former.FindLast(IsKnown) ?? (IsKnown(Player)
            ? Player
            : (await server.CreatePlayer(new LocalPlayer(Player.ToJson()) { ClanJoinToken = null })).Value);
        if (next is not { Id.Length: > 0 })
            return false;
        if (next == Player)
            return true;
        Logger.Log($"Player {Player.Id} goes on as {next.Id}, whom this server knows.");
        former.RemoveAll(IsKnown);
        if (!IsKnown(Player))
            former.Insert(0, Player);
        if (former.Count > MostFormerIdentities)
            former.RemoveAt(MostFormerIdentities);
        Player = next;
        // The clans take the name from the game server.
        await Update();
        return true;

        bool IsKnown(LocalPlayer player) => known.Value!.Exists(found => found.Id == player.Id);
    }

    private async Task<Reply<Null>> Send() => IsPlayerValidated && clock.IsValid ? await Update() : Failure.Unknown;

    /// <summary>Sends one update at a time, so that a retried one can't overwrite a newer one.</summary>
    private async Task<Reply<Null>> Update()
    {
        while (!updating.IsCompleted)
            await updating;
        Refresh();
        var update = server.UpdatePlayer(Player, Player.Id, Player.Id);
        updating = update;
        var reply = await update;
        if (reply.Failure is { IsRefusal: true })
            isKnown = false;
        return reply.Select(static _ => Null.Value);
    }

    private void Refresh()
    {
        // The days played are counted from this date, and the reply to a registration has none.
        if (Player.RegisterDate == 0)
            Player.RegisterDate = clock.ActualTime;
        Player.Score = Score;
        Player.HardCurrency = shopping.State.Crystals;
        Player.SubscriptionId = shopping.SubscriptionId;
        UpdateWeeklyScores();
    }
}
