namespace Tarrowind.Clans;

/// <summary>All settings of the clans, put together once at the start.</summary>
public sealed record ClanFullSettings(
    ClansConfiguration configuration, ClanParams parameters,
    SpritePack softCurPack, SpritePack hardCurPack, SpritePack scoreIconPack, SubscriptionSpritesContainer subsSprites);

/// <summary>The settings that can be replaced by a downloaded file. Prices are in hard currency.</summary>
public sealed class ClanParams(JSONNode json)
{
    /// <summary>Address without a trailing slash.</summary>
    public readonly string server = json["server"].TextOr("");

    public readonly PDouble updatePlayerCost = json["update_player_cost"].AsDouble();
    public readonly PDouble createClanCost = json["create_clan_cost"].AsDouble();
    public readonly PDouble updateClanCost = json["update_clan_cost"].AsDouble();

    /// <summary>Seconds after any report of the score in which one of default importance is refused.</summary>
    public readonly float updateRequestDelay = json["update_request_delay"].AsFloat();

    public readonly float updateRequestImportantDelay = json["update_request_important_delay"].AsFloat();
    public readonly bool pushToggleEnabled = json["enable_push_toggle"].AsBool();

    /// <summary>The settings of one module, which reads them itself.</summary>
    public JSONNode Section(string name) => json[name];
}
