/*
 * Wires up the clan features and maps each command path to the method that runs it. The
 * constructor builds the feature objects over one shared database and roster, then a table of
 * routes that all get the same Prepare action. A ByPlayer route looks up the signing player,
 * checks the signature with that player's key, notes them as online and runs the command through
 * GivenAnswers. A ByGame route checks a signature made without a player's key and then runs the
 * command directly. ViewUser picks between the two kinds of signature for each request.
 */
namespace Tarrowind.LocalServer.Clans;

/// <summary>The clans server: every command, with the fields that its signature covers, in order.</summary>
internal sealed class ClansService : IService
{
    /// <summary>
    /// Also the default signer in ByPlayer, so a route that names no other signer is checked with
    /// the key of the player in this field.
    /// </summary>
    private const string PlayerId = "player_id";
    private const string AdminId = "admin_id";
    private const string ClanId = "clan_id";

    /// <summary>
    /// Ends the text that CheckSignature builds, whichever kind of route asks for the check.
    /// </summary>
    private readonly string secret;
    private readonly Players players;
    private readonly GivenAnswers answers;
    private readonly Roster roster;
    /// <summary>
    /// Kept in a field because ViewUser needs it after the constructor has ended. Features without
    /// a field stay alive through the route delegates that point to their methods.
    /// </summary>
    private readonly MemberStatus status;

    /// <param name="country">See <see cref="SampleWorld"/>.</param>
    public ClansService(
        string secret, ServerSettings settings, string country, Players players, GivenAnswers answers, Database database)
    {
        this.secret = secret;
        this.players = players;
        this.answers = answers;
        var time = settings.Time;
        // Rules in the settings replace the clients' file as a whole; nothing is merged, and
        // clans_params.json is then not read.
        var rules = settings.ClanRules ?? ClanRules.Read(Path.Combine(settings.ContentFolder, "config"));

        // The order of construction follows the dependencies: Membership, for example, takes the
        // badges and sharing made above it. They must all get this same roster and timeline
        // instance, not ones of their own.
        roster = new Roster(database, time);
        var timeline = new Timeline(database, time);
        var badges = new Badges(settings.ContentFolder, roster, timeline, database);
        var perks = new Perks(rules, roster, timeline, database);
        var sharing = new Sharing(rules, roster, timeline, database, time);
        var battles = new Battles(rules, roster, badges, database, time);
        var membership = new Membership(rules, roster, timeline, badges, sharing, database, time);
        var clans = new ClanSettings(rules, roster, membership, time);
        var lists = new ClanLists(rules, roster, badges, database);
        var chat = new ClanChat(rules, roster, timeline, sharing, database);
        var globalChat = new GlobalChat(rules, roster, database, time);
        status = new MemberStatus(roster, timeline, badges, perks, sharing, battles, database, time);

        var sampleFile = Path.Combine(settings.ContentFolder, "server", "sample-world.json");
        var sampleWorld =
            new SampleWorld(sampleFile, country, players, roster, timeline, chat, globalChat, badges, database, time);
        var samplePlayers = new SamplePlayers(rules, players, roster, membership, status, sharing, database, time);
        // The sample world object is built in either case, but the calendar gets null in its place
        // when the settings turn it off. The sample players are passed regardless of that setting.
        var calendar = new ClanCalendar(battles, settings.HasSampleWorld ? sampleWorld : null, samplePlayers, database, time);

        // A delegate that can hold several steps, run in the order they were added: the calendar
        // catches up first, and an announcement, if the settings have one, follows. If catching up
        // throws, the announcement is not reached.
        var prepare = calendar.CatchUp;
        if (settings.Announcement is { } announcement)
            prepare += () => timeline.Announce(announcement);

        // A command's return type selects the ByPlayer overload: one that returns a JsonObject
        // supplies the whole response, while a void one gets the plain success response. Changing
        // a method from one to the other therefore changes what clients receive. The signer must
        // be the field that holds the acting player. For kick, promote and demote that is
        // admin_id, because player_id names the target there.
        Route[] routes =
        [
            ByPlayer("clan/create", ["clan[player_id]"], clans.Create, signer: "clan[player_id]"),
            ByPlayer("clan/update", ["clan[id]", AdminId], clans.Update, signer: AdminId),
            ByPlayer("clan/delete", [AdminId, ClanId], membership.Delete, signer: AdminId),

            Route.Post("clan-user/view", ViewUser),
            ByGame("clan-user/main-info", [PlayerId], status.MainInfo),
            ByPlayer("clan-user/accept-pushes", [PlayerId], status.AcceptPushes),
            ByPlayer("clan-user/update-score", [PlayerId, ClanId, "score"], status.UpdateScore),
            ByPlayer("clan-user/send-badge", [PlayerId], badges.Report),

            ByPlayer("clan-user/join-clan", [PlayerId, ClanId], membership.Join),
            ByPlayer("clan-user/leave-clan", [PlayerId, ClanId], membership.Leave),
            ByPlayer("clan-user/kick-user", [ClanId, AdminId], membership.Kick, signer: AdminId),
            ByPlayer("clan-user/promote-user", [ClanId, AdminId], membership.Promote, signer: AdminId),
            ByPlayer("clan-user/demote-user", [ClanId, AdminId], membership.Demote, signer: AdminId),
            ByGame("clan/incoming-players", [ClanId, AdminId], membership.ListApplicants),

            ByGame("clan/view", ["id"], lists.View),
            ByGame("clan/top", ["user_clan_id"], lists.WorldTop),
            ByGame("clan/local-top", ["user_clan_id"], lists.LocalTop),
            ByGame("clan/newbies-top", ["user_clan_id"], lists.NewbiesTop),
            Route.Post("clan/get-clans", lists.ByIds),
            Route.Post("clan/get-players-clans", lists.OfPlayers),
            Route.Post("top/get-top", lists.PeriodTop),
            Route.Post("clan/search-recommend", lists.Recommend),
            Route.Post("clan/search", lists.Search),

            ByGame("clan/get-timeline", [PlayerId, ClanId], chat.Read),
            ByPlayer("clan-user/send-message", [PlayerId], chat.SendMessage),
            ByPlayer("clan-user/send-sticker", [PlayerId], chat.SendSticker),
            ByPlayer("clan/stick-timeline", [PlayerId], chat.Pin),
            ByPlayer("clan/unstick-timeline", [PlayerId], chat.Unpin),

            ByPlayer("chat/send", [PlayerId, "country"], globalChat.SendMessage),
            ByPlayer("chat/send-clan", [PlayerId], globalChat.SendAdvert),
            ByPlayer("chat/read-all", [PlayerId], globalChat.ReadWorld),
            ByPlayer("chat/read-region", [PlayerId, "country"], globalChat.ReadCountry),

            ByPlayer("clan/get-perks", [PlayerId], perks.Read),
            ByPlayer("clan/spend-perk", [PlayerId, "perk_id"], perks.Raise),
            ByPlayer("clan/reset-perks", [PlayerId], perks.Reset),

            ByPlayer("clan-user/request-resource", [PlayerId], sharing.Ask),
            ByPlayer("clan-user/give-resource", [PlayerId, "request_id"], sharing.Give),
            ByPlayer("clan-user/check-resource", [PlayerId], sharing.Check),
            ByPlayer("clan-user/grab-resources", [PlayerId], sharing.Grab),

            ByGame("clan-user/battle-info", ["battle_id"], battles.Info),
            ByGame("clan-user/battle-top-users", ["battle_id"], battles.TopUsers),
            ByPlayer("clan-user/grab-battle-reward", [PlayerId, "battle_id"], battles.GrabReward),
        ];
        // Select is lazy, so each pass over Routes makes new copies of the routes, but all of them
        // hold the same prepare delegate.
        Routes = routes.Select(route => route with { Prepare = prepare });
    }

    public string Prefix => "/clans";

    public IEnumerable<Route> Routes { get; }

    /// <summary>A command signed with the game's secret alone, which doesn't prove who is asking.</summary>
    private Route ByGame(string path, string[] signed, Func<Request, JsonObject> run) => Route.Post(path, request =>
    {
        // The empty key adds nothing to the signed text, so for clan/view it is the id, the
        // request's RandKey and the secret.
        CheckSignature(request, signed, playerKey: "");
        return run(request);
    });

    /// <summary>A command signed with the key of the player whose id is in the field <paramref name="signer"/>.</summary>
    private Route ByPlayer(string path, string[] signed, Func<Player, Request, JsonObject> run, string signer = PlayerId) =>
        Route.Post(path, request =>
        {
            // The lookup has to come before the check, since the player's own key is part of the
            // signed text.
            var player = players.Get(request.Text(signer));
            CheckSignature(request, signed, player.PrivateKey);
            // Comes after the check, so that a request with a wrong signature doesn't mark the
            // player as online.
            roster.NoteOnline(player.Id);
            // Only the command itself goes through Once. The lookup, the signature check and the
            // online note above run for each request, including one that Once answers without
            // running the command.
            return answers.Once(request, () => run(player, request));
        });

    /// <summary>A player's command for which the response only reports success.</summary>
    private Route ByPlayer(string path, string[] signed, Action<Player, Request> run, string signer = PlayerId) =>
        ByPlayer(path, signed, signer: signer, run: (player, request) =>
        {
            // A refusal leaves this method as an exception, so success is reported only when the
            // command has run to its end. The lambda returns a value, which makes the call above
            // bind to the other overload and not to this one again.
            run(player, request);
            return new JsonObject { ["successful"] = true };
        });

    // Players sign requests about themselves with their key, and those about others without. An unknown player is simply in no
    // clan.
    private JsonObject ViewUser(Request request)
    {
        var id = request.Text(PlayerId);
        var isOwn = id == request.OptionalText("cur_player_id");
        // There are three cases. A known player asking about themselves is checked with their key,
        // and a question about somebody else with an empty key. The value is null only when a
        // player asks about themselves and Find doesn't know them: there is no key to check with,
        // and the request goes on to the answer for a player without a clan.
        if ((isOwn ? players.Find(id)?.PrivateKey : "") is { } playerKey)
            CheckSignature(request, [PlayerId], playerKey);
        if (isOwn)
            roster.NoteOnline(id);
        // Needs no player object, only the id, so it also answers for players who are in no clan:
        // they get the way they left their last one, or the state NoClan.
        return status.View(id);
    }

    /// <summary>
    /// The parts are joined without separators, in the order of the array, and must match what the
    /// client signed character for character. For clan-user/update-score that is player_id,
    /// clan_id, score, RandKey, the player's key and the secret. Reordering a route's field names
    /// breaks its signature.
    /// </summary>
    private void CheckSignature(Request request, string[] signed, string playerKey) =>
        request.CheckSignature(
            string.Concat(signed.Select(name => request.OptionalText(name))) + request.RandKey + playerKey + secret);
}
