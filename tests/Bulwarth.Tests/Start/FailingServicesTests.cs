/*
 * Plays the whole headless game against a test server whose services fail, stall or answer
 * wrongly, and checks what the game believes, repeats and saves. Both tests get a host from the
 * server, play a Game on it and advance frames until the awaited work is over. Break sets the
 * fault, either before start-up or, for services that are asked on demand, from within IsBelieved.
 * The host field holds the running game, so it must be assigned before Break, RunUntil or
 * IsBelieved is called.
 */
using Tarrowind.Bulwarth.Core;
using Tarrowind.Clans;
using Tarrowind.GameCore.Adapters;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.GameCore.Features.CoreDefaults;
using Tarrowind.GameCore.Features.GDPR;
using Tarrowind.GameCore.Features.SaveExchange;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Ui.Settings;
using Tarrowind.GameServer;
using Tarrowind.Referals;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>The whole game with failing and slow services. Each service's client has its own tests for the details.</summary>
public sealed class FailingServicesTests : IDisposable
{
    private const string Slow = "slow", WrongCheckValue = "wrong check value";

    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly TestServer server = new();
    private readonly DataFolder files = DataFolder.Temporary();
    private HeadlessHost host = null!;

    /// <summary>
    /// The matrix gives 7 × 5 = 35 cases, and the six inline rows of the test bring them to 41.
    /// </summary>
    public static MatrixTheoryData<string, string> Failures => new(
        ["/time", "/vorn", "/game", "/geo", "/referrals", "/exchange", "/banners"], ["dead", "silent", Slow, "500", "garbage"]);

    /// <summary>
    /// Looked up on each use, so after a restart it gives the adapter that KRGC.Features holds by
    /// then.
    /// </summary>
    private static IGameAdapter Player => KRGC.Features.CoreDefaults().GameAdapter!;

    [Theory]
    [MemberData(nameof(Failures))]
    [InlineData("/time", WrongCheckValue)]
    [InlineData("/vorn", WrongCheckValue)]
    [InlineData("/referrals", WrongCheckValue)]
    [InlineData("/bundles", "silent")]
    [InlineData("/bundles", Slow)]
    [InlineData("/bundles", "garbage")]
    public void The_game_starts_and_keeps_its_progress_and_only_a_slow_peer_is_believed(string service, string fault)
    {
        host = server.NewHost(library, files);
        // These services are broken after NewHost, because a slow fault takes its delay from
        // host.Stage, and before Show, so that start-up already meets the fault. The other three,
        // /referrals, /exchange and /banners, are broken in Ask just before their request.
        if (service is "/time" or "/vorn" or "/game" or "/geo" or "/bundles")
            Break(service, fault);
        var controller = host.Show(new Game(server.Address)).Get<CoreSceneController>()!;
        RunUntil(() => controller.IsInitialized);

        Assert.Equal(fault == Slow, IsBelieved(service, fault));
        // Without this, a fault could count as not believed merely because the game had sent the
        // service nothing.
        Assert.NotEmpty(server.Requests.To(service));

        // The second game opens the same files with the faults cleared. It must show the 70 that
        // were earned under the fault, and have a player id even if /game failed the first time.
        Player.AddHardCurrency(70);
        host.Close();
        server.Faults.Clear();
        host = server.NewHost(library, files);
        host.Play(new Game(server.Address));
        Assert.Equal(("70", true), (Player.CurrencyAmount, Player.PlayerId != ""));
    }

    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 1)]
    public void Only_a_server_that_recognises_repeats_gets_them_and_slow_replies_are_awaited(bool knowsRepeats, int times)
    {
        var keys = JSONNode.Parse(File.ReadAllText(Path.Combine(Library.Folder, "config", "deployment.json")));
        if (!knowsRepeats)
            keys.Remove("knows_repeats");
        host = server.NewHost(library, files);
        host.Play(new Game(new GCConfig { Deployment = new Deployment(keys) { Server = server.Address } }, new()));
        var features = KRGC.Features;
        var clans = KRGC.Features.Clans()!.Core;
        // Registration and the friend's installation come before the requests are cleared and the
        // fault is set, so they are neither counted nor delayed.
        Assert.Null(host.Await(clans.RegisterPlayer("Ann", null, "de")).Failure);
        host.Run(1);
        var friend = server.Services.Referrals.AddInstallation(Player.PlayerId, "friend");
        server.Requests.Clear();
        server.Faults.Set("/", Fault.HoldReply(host.Stage.DelayReal(9)));

        // All eight requests start before another frame is played, so they wait side by side and
        // not one after another.
        var replies = new[]
        {
            Succeeds(features.Vorn()!.RequestCode("WELCOME")),
            Succeeds(features.GameServer()!.Connection.GetLeague(Player.PlayerId)),
            Succeeds(features.GameServer()!.Connection.CreatePlayer(new())),
            Succeeds(features.Referrals()!.Referrals.LoadLink(Player.PlayerId)),
            Succeeds(features.Referrals()!.Referrals.LoadRewardInformation(Player.PlayerId)),
            Succeeds(features.Referrals()!.Referrals.TakeReward(Player.PlayerId, friend)),
            Succeeds(clans.GetGlobalTimeline(1)),
            Succeeds(clans.SendGlobalChatMessage("de", new("Hello"))),
        };
        RunUntil(() => Array.TrueForAll(replies, static reply => reply.IsCompleted));

        Assert.All(replies, reply => Assert.True(host.Await(reply)));
        string[] commands =
        [
            "/vorn/code/use", "/game/player/get-league", "/game/player/create", "/referrals/player/get-link",
            "/referrals/player/get-reward-list", "/referrals/player/take-reward-for-list", "/clans/chat/read-all",
            "/clans/chat/send",
        ];
        Assert.All(commands, command => Assert.Equal(times, server.Requests.To(command).Count));
        host.Close();

        // Turns replies of different types into Task<bool>, so that one array can hold them.
        static async Task<bool> Succeeds<T>(Task<Reply<T>> reply) => (await reply).Succeeded;
    }

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Whether the game has accepted an answer from this service. Sends a request first if the start-up hasn't.
    /// </summary>
    private bool IsBelieved(string service, string fault)
    {
        var features = KRGC.Features;
        // Where start-up has already asked, the evidence is state left in the game, such as a
        // valid clock or a loaded main file. For /geo it is a preference that holds the current
        // player's id. The default arm serves /banners, where an empty list doesn't count as an
        // answer.
        return service switch
        {
            "/time" => features.Chronometer().IsValid,
            "/vorn" => features.Vorn()!.GetFile(GameConfiguration.MainFile) != null,
            "/game" => Player.PlayerId != "",
            "/geo" => host.Stage.Platform.Preferences.Text(GDPRFeature.GdprShowedKey) == Player.PlayerId,
            "/referrals" => Ask(async () => (await features.Referrals()!.Referrals.TakeReward(
                Player.PlayerId, server.Services.Referrals.AddInstallation(Player.PlayerId, "friend"))).Succeeded),
            "/bundles" => HasDeliveredStickers(),
            "/exchange" => Ask(async () => (await features.SaveExchange()!.ExportCurrentSave("")).Succeeded),
            _ => Ask(async () => (await features.AllFeatures.OfType<IOtherGames>().Single().Load()).Value is { Count: > 0 }),
        };

        bool HasDeliveredStickers()
        {
            // Stickers may arrive after the controller is initialized, so they get more time
            // before the look-up.
            host.Run(5);
            return features.Clans()!.Core.State.StickersStorage!.GetStickerData("cheers") != null;
        }

        bool Ask(Func<Task<bool>> ask)
        {
            // The fault is set only now, so start-up ran with this service intact. RunUntil then
            // plays the frames that a held answer needs, and the result is taken once the task has
            // completed.
            Break(service, fault);
            var answer = ask();
            RunUntil(() => answer.IsCompleted);
            return host.Await(answer);
        }
    }

    /// <summary>Makes a service fail in this way. A slow one answers just before the shortest time-out.</summary>
    private void Break(string service, string fault) =>
        server.Faults.Set(service, fault == Slow ? Fault.Hold(host.Stage.DelayReal(4)) : TestServer.FaultOf(fault));

    /// <summary>Plays frames while waiting: a slow service only answers after some of them.</summary>
    private void RunUntil(Func<bool> isOver)
    {
        // The condition is tested before the first frame, so a finished task costs none. After 30
        // * 60 = 1800 frames the test fails instead of hanging.
        for (var frames = 0; !isOver(); frames++)
        {
            Assert.True(frames < 30 * 60, "The game waits for ever.");
            host.NextFrame();
        }
    }
}
