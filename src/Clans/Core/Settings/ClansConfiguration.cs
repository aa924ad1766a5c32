namespace Tarrowind.Clans;

/// <summary>The settings that come with the game: <c>content/clans/configuration.json</c>.</summary>
/// <param name="secret">Signs requests. Never to be logged or shown.</param>
/// <param name="hasText">Whether there is a text with this key.</param>
public sealed class ClansConfiguration(JSONNode json, string secret, Func<string, bool> hasText)
{
    public string Secret => secret;

    public string ServerApiVersion { get; } = json["server_api_version"].TextOr("1.0.0");

    public ClanModulesConfig ModulesConfig { get; } = ClanModulesConfig.Read(json["modules"]);

    public PredefinedIconsContainer ProfileIcons { get; } = new(json["profile_icons"]);

    public PredefinedIconsContainer ClanIcons { get; } = new(json["clan_icons"]);

    public CountriesContainer Countries { get; } = new(json["countries"], hasText);

    public EmojiSpritesConfig EmojiSpritesConfig { get; } = new(json["emoji"]);

    public ChatRoleParams ChatRoleConfiguration { get; } = new();

    public FeedFiltersConfiguration FeedFilterConfiguration { get; } = new(json["feed_filters"]);

    public PerksConfig PerksConfig { get; } = new(new PredefinedIconsContainer(json["perk_icons"]));

    /// <summary>The range of the minimum score that a clan can require of new members.</summary>
    public double MinScoreInviteRequirement { get; } = json["join_requirement"]["min"].AsDouble();

    public double MaxScoreInviteRequirement { get; } = json["join_requirement"]["max"].AsDouble();

    public double StepScoreInviteRequirement { get; } = json["join_requirement"]["step"].AsDouble();

    /// <summary>The game sells a subscription. If not, screens don't offer what requires one.</summary>
    public bool SellsSubscription { get; } = json["sells_subscription"].AsBool();

    /// <summary>The game rewards the clan's rank in a battle. If not, screens promise no prizes.</summary>
    public bool HasBattlePrizes { get; } = json["has_battle_prizes"].AsBool();

    /// <summary>The landing page has cards for the platform's achievements and leaderboard.</summary>
    public bool GPlayEnabled { get; } = json["gplay_enabled"].AsBool();

    /// <summary>The landing page has a card for the developer's page in the store.</summary>
    public bool AppStoreEnabled { get; } = json["app_store_enabled"].AsBool();

    /// <summary>If true, a tap on a member always opens their profile. If false, moderators get a menu.</summary>
    public bool ClanInfoFragmentNotOpenContext { get; } = json["clan_info_not_open_context"].AsBool();

    /// <summary>The settings of one module, which reads them itself.</summary>
    public JSONNode Section(string name) => json[name];
}

/// <summary>Which optional modules are enabled.</summary>
public sealed record ClanModulesConfig(
    bool ClanBadgesModuleEnable, bool UserBadgesModuleEnable, bool StickersModuleEnable, bool WarehouseModuleEnable,
    bool GlobalChatModuleEnable, bool PerksModuleEnable, bool EventsModuleEnable)
{
    public static ClanModulesConfig Read(JSONNode json) => new(
        json["clan_badges"].AsBool(), json["player_badges"].AsBool(), json["stickers"].AsBool(), json["warehouse"].AsBool(),
        json["global_chat"].AsBool(), json["perks"].AsBool(), json["events"].AsBool());
}

/// <summary>How names are marked in the chat. Colours are RGBA; a role takes precedence over a subscription.</summary>
public sealed record ChatRoleParams
{
    public uint AdminNickColor { get; init; } = 0xEEC423FF;

    public uint ModeratorNickColor { get; init; } = 0xE6884BFF;

    public uint SubscriptionNickColor { get; init; } = 0xE64B3CFF;

    public SpriteId RoleAdminSprite { get; init; } = Sprites.Icons.Crown;

    public SpriteId RoleModeratorSprite { get; init; } = Sprites.Clans.Icons.Moderator;
}

/// <param name="perkIcons">Indexed by perk id.</param>
public sealed record PerksConfig(PredefinedIconsContainer perkIcons)
{
    public readonly SpritePack spherePack = new(Sprites.Clans.Icons.Sphere, Sprites.Clans.Icons.Sphere);
    public readonly SpritePack pointPack = new(Sprites.Clans.Icons.Point, Sprites.Clans.Icons.Point);
}
