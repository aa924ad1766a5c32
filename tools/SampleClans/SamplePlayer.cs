using Tarrowind.Clans.Model.Chat;
using Tarrowind.Clans.Model.Modules;

namespace Tarrowind.SampleClans;

/// <summary>A player of the sample game with their clans. The methods prepare a scene, and throw if they fail.</summary>
public sealed class SamplePlayer(ClanCore core, SampleGame game)
{
    public ClanCore Core => core;

    public IState State => core.State;

    public SampleGame Game => game;

    public string Id => game.PlayerId;

    /// <summary>The banners and alerts for this player, if they have no screen. Empty for the player on the screen.</summary>
    public Announcements Told { get; init; } = new();

    /// <summary>The clans' part of the player's last save. Not set for the player on the screen.</summary>
    public JSONNode Saved { get; internal set; } = JSONNode.Null();

    public Task Register(string nickname, int icon = 0, string country = "de") =>
        Must(core.RegisterPlayer(nickname, new PredefinedIcon(icon), country));

    public async Task<Clan> Found(string title, bool isPublic = true, int emblem = 0, string description = "")
    {
        await Must(core.CreateClanRequest(new ClanEdit(Id)
        {
            Title = title, IsPublic = isPublic, Icon = new PredefinedIcon(emblem), Description = description,
            Country = game.Country!,
        }));
        return State.Clan!;
    }

    /// <summary>Joins the clan, or applies if it isn't public.</summary>
    public async Task Join(Clan clan) => await Must(core.JoinClan(await Must(core.GetClan(new Clan(clan.Id)))));

    public Task Say(string message) => Must(core.SendMessage(new ChatMessage(message)));

    /// <summary>Loads what other players have changed in the meantime.</summary>
    public Task Refresh() => Must(core.Validate());

    /// <summary>Raises score and spheres, and reports them to the game server and the clans' server.</summary>
    public async Task Earn(double score, long spheres = 0)
    {
        // Reports once in advance: the first report after the game server has learnt of a membership resets all spheres.
        await Must(game.Publish());
        await Must(core.UpdateScore());
        game.Score += score;
        game.Spheres += spheres;
        if (spheres > 0)
            State.PerksStorage?.SpheresGain(spheres);
        await Must(game.Publish());
        await Must(core.UpdateScore());
    }

    internal static async Task<T> Must<T>(Task<Reply<T>> step) => await step is var reply && reply.Succeeded
        ? reply.Value!
        : throw new InvalidOperationException($"A step of a sample player has failed: {reply.Code} {reply.Message}");
}

/// <summary>Records banners by their key, and alerts as "badge ID LEVEL", "clan badge ID LEVEL" and "sticker ID".</summary>
public sealed class Announcements : List<string>, IClanAnnouncer
{
    public void Confirm(Phrase message) => Add(message.Text);

    public void Warn(Phrase message) => Add(message.Text);

    public void ShowPlayerBadge(string badgeId, int level) => Add($"badge {badgeId} {level}");

    public void ShowClanBadge(string badgeId, int level) => Add($"clan badge {badgeId} {level}");

    public void ShowSticker(string stickerId, Phrase description) => Add($"sticker {stickerId}");
}
