/*
 * Plays the game against a test server to show how flags, codes, prices and purchases reach the
 * player's progress. One server and one data folder serve all the starts within a test, so a later
 * start finds what an earlier one stored. Start puts a new host in place of the last one and stays
 * at the opening picture, and Enter taps through to the game and returns its managers.
 */
using Tarrowind.Bulwarth.Configuration.Base;
using Tarrowind.Bulwarth.Core;
using Tarrowind.Bulwarth.Start.Opening;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Services;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>
/// How the whole game follows the backend's decisions. If a test doesn't close its game, the game counts as killed.
/// </summary>
public sealed class BackendInGameTests : IDisposable
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly TestServer server = new();
    private readonly DataFolder player = DataFolder.Temporary();
    /// <summary>
    /// The latest start of the game. Start or the test itself must set it before TellsOfBonus or
    /// Enter is used.
    /// </summary>
    private HeadlessHost host = null!;

    private bool TellsOfBonus => host.Shows(Texts.KrgcUiBonusTitle);

    [Fact]
    public void A_forced_update_keeps_the_player_out_and_their_progress_for_the_next_version()
    {
        // Gives the player some progress before the update is forced. The 25 crystals at the end
        // show that it outlived the blocked start.
        Start("code=WELCOME");
        host.Close();
        server.Services.Backend.Flags = new() { NeedForcedUpdate = true };
        host = server.NewHost(library, player);
        // This start doesn't go through Start, because the test needs the controller, to see that
        // initialisation is held back.
        var controller = host.Show(new Game(server.Address)).Get<CoreSceneController>()!;
        host.Run(2);

        // Tries to get past the notice with the battle button and with Escape before using its own
        // button. The title must still be there after all three.
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.PressKey(Key.Escape);
        host.Run(1);
        host.Tap(Texts.KrgcUiUpdateButton);
        host.Run(2);

        Assert.True(host.Shows(Texts.KrgcUiUpdateTitle));
        Assert.False(controller.IsInitialized);
        Assert.Equal([new Uri(server.Address, "/pages/game")], host.Opened);
        host.Close();
        // Flags without the forced update play the part of the next version, on the same server
        // and data folder.
        server.Services.Backend.Flags = new();
        Start();
        Assert.Equal(25.0, (double)Enter().Shopping.State.Crystals);
    }

    [Fact]
    public void A_player_who_is_faster_than_the_server_sees_that_the_game_is_still_loading()
    {
        host = server.NewHost(library, player);
        // The answers under this path are held until the stage's delay of 5 s ends. The button is
        // checked after 1 + 1 s, so still within the delay, and the opening picture 20 s later.
        server.Faults.Set("/vorn", Fault.Hold(host.Stage.DelayReal(5)));
        host.Show(new Game(server.Address));
        host.Run(1);

        var button = host.Stage.Root.All<BattleButton>().Single();
        host.Tap(button);
        host.Run(1);
        Assert.True(button.IsBusy);

        host.Run(20);
        Assert.Empty(host.Stage.Root.All<OpeningScene>());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_question_for_a_rating_waits_until_the_player_is_back_in_the_town(bool isInSettings)
    {
        server.Services.Codes.Add("WAVE2", """{"replace":{"wave_level":2}}""");
        Start("code=WAVE2");
        // With both minimums at 0, neither the time online nor the number of sessions holds the
        // question back.
        var eager = new RateFeatureConfig { RateMinOnlineTime = 0, RateMinSessionsCount = 0 };
        host = server.NewHost(library, player);
        host.Play(new Game(new GCConfig { Deployment = { Server = server.Address }, Rate = eager }, new()));
        host.Run(1);
        Enter();
        host.SkipLessons();

        if (isInSettings)
            KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.Settings);
        else
            host.Stage.Root.All<CityView>().Single().Screens.ShowBarracksScreen();
        // This wait is far longer than the one after closing, so it is the open screen that keeps
        // the question away.
        host.Run(25);
        Assert.Empty(host.Stage.Root.All<Stars>());

        // After a screen closes, the request for a rating waits a little: the player's next tap is meant for the town.
        host.PressKey(Key.Escape);
        // Narrows down the delay after closing: still no stars at 1.9 s, but one set of them by
        // 3.9 s.
        host.Run(1.9f);
        Assert.Empty(host.Stage.Root.All<Stars>());
        host.Run(2);
        Assert.Single(host.Stage.Root.All<Stars>());
    }

    [Fact]
    public void A_code_typed_in_the_city_pays_once_and_the_city_shows_the_wave_that_it_leads_to()
    {
        server.Services.Codes.Add("WAVE2", """{"replace":{"wave_level":2}}""");
        server.Services.Codes.Add("SHORTCUT", """{"add":{"crystals":30},"replace":{"wave_level":12}}""");
        Start("code=WAVE2");
        // The second start has no launch link, so wave 2 must come from what the first one stored.
        Start();
        var world = Enter();
        Assert.False(host.Stage.Root.All<CityView>().Single().Town.Mine.IsUnlocked);

        KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.Settings);
        host.Run(0.5f);
        Redeem("SHORTCUT");
        host.Tap(Texts.KrgcUiBonusTake);
        host.Run(0.5f);
        // Redeems the same code again. The crystals must stay at 30 instead of rising to 60.
        Redeem("SHORTCUT");

        Assert.True(host.Shows(Texts.KrgcUiCouponUsed));
        Assert.Equal(30.0, (double)world.Shopping.State.Crystals);
        var city = host.Stage.Root.All<CityView>().Single();
        Assert.True(city.Town.Mine.IsUnlocked);
        Assert.Contains(city.All<Plate>(), counter => counter.Amount == "12");

        // Needs the settings to be open. Finds the coupon's row by its text, opens the input with
        // the row's only button, and runs 2 s after Enter so that the answer can arrive.
        void Redeem(string code)
        {
            var row = host.Stage.Root.All<SettingRow>()
                .Single(row => row.Shows(Texts.KrgcUiSettingsCoupon));
            host.Tap(row.All<RoundButton>().Single());
            host.Run(0.5f);
            host.Type(code);
            host.PressKey(Key.Enter);
            host.Run(2);
        }
    }

    [Fact]
    public void The_code_of_a_launch_link_pays_once_although_the_player_leaves_at_the_opening_picture()
    {
        server.Services.Codes.Add("ALL4YOU", """{"add":{"gold":700,"crystals":30,"spins":2,"artifacts":[{"id":1}]}}""");

        // Enter is not called before the next start, so the player leaves while the bonus is still
        // being shown.
        Start("code=ALL4YOU");
        Assert.True(TellsOfBonus);
        Assert.All([30, 700, 2, 1], amount => Assert.True(host.Shows(Phrase.Words("+{0}", (long)amount))));
        Start("code=ALL4YOU");
        Assert.False(TellsOfBonus);

        // The totals equal one payment: a second one would make 1400 gold and 60 crystals.
        var world = Enter();
        Assert.Equal((700.0, 30.0), ((double)world.Shopping.State.Money, (double)world.Shopping.State.Crystals));
        Assert.Equal(2, world.Fortune.State.FreeSpins);
        Assert.Equal([1], world.Artifacts.State.AvailableArtifacts);
    }

    /// <summary>
    /// A level is one less than the wave to play, so wave_level 12 is expected as level 11. In the
    /// last case, add holds a number instead of an object: the request still succeeds, but the
    /// player gets nothing and is told nothing.
    /// </summary>
    [Theory]
    [InlineData("""{"add":{"spins":1}}""", true, 0)]
    [InlineData("""{"replace":{"wave_level":12}}""", true, 11)]
    [InlineData("""{"add":7}""", false, 0)]
    public void The_player_hears_of_every_code_that_brings_something(string content, bool isTold, int level)
    {
        server.Services.Codes.Add("GIFT42", content);
        Start();

        Assert.True(host.Await(KRGC.Features.Vorn()!.RequestCode("GIFT42")).Succeeded);

        Assert.Equal(isTold, TellsOfBonus);
        // The level is read after another start, so that it comes from what was kept and not from
        // memory.
        Start();
        Assert.Equal(level, Enter().Battles.Level);
    }

    [Fact]
    public void A_price_that_is_changed_on_the_server_arrives_and_a_purchase_at_it_pays_once()
    {
        // Starts once with the shipped prices, so that the next start has to replace them with the
        // changed ones.
        Start();
        var shipped = File.ReadAllText(Path.Combine(Library.Folder, "config", "main_defaults.json"));
        // The text must match the shipped file exactly. Otherwise nothing is replaced, and Single
        // finds no pack for $0.49 below.
        server.Services.Files.Replace("main_defaults.json", shipped.Replace("\"equivalent\": 1.99", "\"equivalent\": 0.49"));
        Start();
        var shopping = Enter().Shopping;
        var pack = shopping.ShopItems.Single(item => item.LocalizedPrice == "$0.49");

        // Must not be awaited yet: the purchase ends only after the test store's button is tapped.
        var purchase = shopping.BuyShopItem(pack.id);
        host.Run(0.5f);
        host.Tap(Texts.KrgcUiTestStoreBuy);
        Assert.True(host.Await(purchase).Value);

        Start();
        Assert.Equal(pack.crystals, Enter().Shopping.State.Crystals);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_purchase_that_was_paid_before_a_kill_is_granted_when_the_player_enters_again(bool isBackendThere)
    {
        Start();
        var pack = Enter().Shopping.ShopItems.First(item => item.type == TypeShopItem.CrystalsPack);
        // Buys directly from the store, as if the game had been killed before it heard of the payment.
        var store = new SandboxStore(player);
        // Opens the store on the game's data folder, with just this one product, so that the next
        // start of the game can find the payment.
        host.Await(store.Open([new StoreProduct(pack.PlatformInAppName, ProductKind.Consumable, "", 1)]));
        store.Buy(pack.PlatformInAppName);
        host.Run(0.1f);
        // The fault stays for both starts below, so the pack must be granted without these
        // requests.
        if (!isBackendThere)
            server.Faults.Set("/vorn", Fault.Dead);

        // The first start has to grant the pack, and the second shows that it isn't granted again.
        for (var starts = 0; starts < 2; starts++)
        {
            Start();
            Assert.Equal((double)pack.crystals, (double)Enter().Shopping.State.Crystals);
        }
    }

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Begins a new run over the same server and folder, without closing the last one. The launch
    /// query must be in the device before Play. The game is left at the opening picture.
    /// </summary>
    private void Start(string? launchQuery = null)
    {
        host = server.NewHost(library, player);
        host.Stage.Platform.Device = host.Stage.Platform.Device with { LaunchQuery = launchQuery };
        host.Play(new Game(server.Address));
        host.Run(1);
    }

    /// <summary>
    /// Call this after Start, while the opening picture has its one battle button. The 3 s let the
    /// game load before its managers are fetched.
    /// </summary>
    private WorldManagers Enter()
    {
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.Run(3);
        return host.Managers();
    }
}
