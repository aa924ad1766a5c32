using Tarrowind.GameCore.Backend.Players;

namespace Tarrowind.Bulwarth.Core;

/// <summary>Makes the player known to the game server, and keeps what it knows of him true.</summary>
public sealed class GamePlayersManager : ISaveable
{
    private const string saveKey = "playerData", playerKey = "player", recalcIdKey = "rclc_id", updateIdKey = "updt_id";

    private readonly IBattleSaveState battles;
    private readonly IShoppingState shopping;
    private readonly ISaveProvider saves;
    private readonly ChronometerFeature clock;
    private readonly IGameServer? server;
    private readonly string recalcId, updateId;

    /// <param name="server">Null when there is none: then the player plays without a name.</param>
    public GamePlayersManager(
        IBattleSaveState battles, IShoppingState shopping, ISaveProvider saves, ChronometerFeature clock, IGameServer? server)
    {
        (this.battles, this.shopping, this.saves, this.clock, this.server) = (battles, shopping, saves, clock, server);
        var data = saves.GetSaveDataByKey(saveKey)?.Data ?? JSONNode.Object();
        Player = new LocalPlayer(data[playerKey]);
        (recalcId, updateId) = (data[recalcIdKey].Text!, data[updateIdKey].Text!);
    }

    public LocalPlayer Player { get; private set; }

    /// <summary>The game server knows the player.</summary>
    public bool IsPlayerValidated { get; private set; }

    /// <summary>Lets the player in. A new one is registered, unless nobody answers.</summary>
    public void ValidatePlayer(Block onSuccess, FailBlock onFail)
    {
        if (clock is { IsValid: false, IsOffline: false })
        {
            onFail.SafeInvoke();
            return;
        }

        Refresh();
        if (Player.Id.Length > 0)
            Welcome();
        else if (server == null)
            onSuccess();
        else
            server.CreatePlayer(Player, created =>
            {
                if (created.Id.Length > 0)
                    Welcome();
                else
                    onFail.SafeInvoke();
            }, (_, _) => onSuccess());

        void Welcome()
        {
            IsPlayerValidated = true;
            saves.AddSaveable(this);
            onSuccess();
        }
    }

    /// <summary>Does nothing for a player whom the server does not know.</summary>
    public void UpdatePlayer(string nickname, string icon, string country, Block? onSuccess, FailBlock? onFail)
    {
        if (!IsPlayerValidated)
            return;
        (Player.Nick, Player.Icon, Player.Country) = (nickname, icon, country);
        Send(onSuccess, onFail);
    }

    public void UpdateClanJoinToken(string token)
    {
        Player.ClanJoinToken = token;
        Send(null, null);
    }

    public void UpdateWeeklyScores() => Player.UpdateWeeklyScore(clock.ActualTime);

    public SaveData ToSaveData()
    {
        var data = JSONNode.Object();
        data[playerKey] = Player.ToJson();
        data[recalcIdKey] = recalcId;
        data[updateIdKey] = updateId;
        return new SaveData(saveKey, data);
    }

    private void Send(Block? onSuccess, FailBlock? onFail)
    {
        if (!IsPlayerValidated)
            return;
        if (!clock.IsValid || server == null)
        {
            onFail.SafeInvoke();
            return;
        }

        Refresh();
        server.UpdatePlayer(Player, onSuccess.SafeInvoke, onFail.SafeInvoke);
    }

    private void Refresh()
    {
        Player.Score = battles.Level;
        Player.HardCurrency = shopping.Crystals;
        Player.SubscriptionId = null;
        UpdateWeeklyScores();
    }
}
