/*
 * Buys items through a sandbox store and checks what is granted, what is reported and what the
 * files hold afterwards. Start builds the store, the game and the shop and puts the first two into
 * fields, so after a second Start these fields mean the new game. A kill is imitated by copying
 * the player's folder and starting from the copy. The folder holds both the save of the game and
 * store.json, the memory of the store, so a copy catches the two at the same moment.
 */
using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.Vorn;

namespace Tarrowind.GameCore.Tests.Backend.Vorn;

public sealed class PurchaseTests : IDisposable
{
    private readonly TestServer server = new();
    private readonly DataFolder player = DataFolder.Temporary();
    /// <summary>
    /// Start hands the same list to each game and does not empty it, so a test about a later game
    /// has to clear it first.
    /// </summary>
    private readonly TestShop.Reports reports = [];
    /// <summary>
    /// Start sets this field and the next, and has to run before a test uses them.
    /// </summary>
    private BackendGame game = null!;
    private WatchedStore store = null!;

    [Fact]
    public void A_purchase_asks_the_player_and_is_granted_before_it_is_reported()
    {
        var shop = Start();
        // From here on the sandbox store puts its question to the player as an alert, which the
        // taps below answer.
        TestPurchaseAlert.AskFor(store.Till, KRGC.Features.Alerts());
        Assert.Equal(("$5.00", "P1M"), (shop.Items[0].LocalizedPrice, shop.Items[2].SubInfo?.SubscriptionPeriod));

        shop.Buy(10);
        game.Tap(Texts.Cancel);
        shop.Buy(40);
        game.Tap(Texts.KrgcUiTestStoreBuy);
        shop.CheckPurchaserType();

        Assert.Equal(["cancelled", "bought"], shop.Answers);
        // The order counts: the grant of 40 crystals comes before the report of the payment. The
        // cancelled item 10 leaves no line.
        Assert.Equal(
            ["day 0", "40 succeeded", "0 + 40 crystals", "NEWBIE pays 350 cents, has 40, sandbox True", "value_minnow"], reports);
    }

    [Fact]
    public void Wherever_the_game_is_killed_a_paid_purchase_is_granted_exactly_once()
    {
        var shop = Start();
        var kills = new List<(DataFolder Files, bool IsPaid)>();
        var isPaid = false;
        // The store calls this before it tells of a payment and on both sides of a confirmation,
        // so there is a copy from each of these moments.
        store.Step = step =>
        {
            // Once set, this stays true. Copies taken earlier must give 0 crystals and later ones
            // 40.
            isPaid |= step == nameof(IStore.Paid);
            Kill();
        };
        shop.Granting = Kill;

        shop.Buy(40);
        // Work that follows the purchase may be spread over several frames, so a copy is taken
        // after each of the next five.
        for (var frames = 0; frames < 5; frames++)
        {
            game.Host.NextFrame();
            Kill();
        }

        Assert.Equal(["bought"], shop.Answers);
        Assert.All(kills, kill =>
        {
            // The second start shows that the first has left nothing to be granted again.
            for (var starts = 0; starts < 2; starts++)
                Assert.Equal(kill.IsPaid ? 40 : 0, Start(kill.Files).Crystals);
            // After the starts the store must have no open transaction left. In a copy taken
            // before the store has written anything the file may be missing, which counts as
            // empty.
            Assert.DoesNotContain("Transaction", System.Text.Encoding.UTF8.GetString(kill.Files.Read("store.json") ?? []));
        });

        // The copy is stored together with the value isPaid has at this moment, not the one it has
        // at the end.
        void Kill() => kills.Add((CopyOf(player), isPaid));
    }

    [Fact]
    public void The_store_tells_its_prices_also_without_the_backend()
    {
        server.Faults.Set("/vorn/version/check", Fault.Status500);
        var shop = Start();

        Assert.Equal((true, "$5.00"), (game.Vorn.NoInternetConection, shop.Items[0].LocalizedPrice));
    }

    [Fact]
    public void A_purchase_that_cannot_be_saved_stays_with_the_store()
    {
        var shop = Start();
        // The blocker stays registered, so the grant lives in memory and is not written to the
        // save.
        KRGC.Features.Save().SaveManager.RegisterSaveBlocker(this);
        shop.Buy(40);
        game.Host.Run(0.2f);

        // The running game has its 40 crystals. The copy has no save of them, so its 40 can only
        // come from the store, which has kept the purchase because it was not confirmed.
        Assert.Equal((40, 40), (shop.Crystals, Start(CopyOf(player)).Crystals));
    }

    [Fact]
    public void The_save_that_grants_a_purchase_knows_what_kind_of_purchaser_the_player_is()
    {
        var shop = Start();
        shop.Buy(40);
        game.Host.Run(0.2f);

        Start(CopyOf(player));

        // Start has replaced the field, so this asks the game that was loaded from the copy, not
        // the one in which the purchase was made.
        Assert.Equal(PurchaserType.MINNOW, game.Vorn.GetPurchaserType());
    }

    [Fact]
    public void A_subscription_outlives_the_save_and_what_is_used_up_does_not_come_back()
    {
        var shop = Start();
        foreach (var id in new[] { 1, 40 })
        {
            shop.Buy(id);
            game.Host.Run(0.2f);
        }

        var anew = DataFolder.Temporary();
        // Only the memory of the store moves to the new folder, as if the player had lost the save
        // but kept the account.
        anew.Write("store.json", player.Read("store.json")!);
        shop = Start(anew);

        Assert.Equal((0, "month"), (shop.Crystals, string.Join(' ', shop.Restored)));
        Assert.True(shop.RestorePurchases().Succeeded);
        // Restoring by hand announces the subscription once more, so the list now has the one from
        // the start and the one from the call.
        Assert.Equal(["month", "month"], shop.Restored);
    }

    [Theory]
    [InlineData(null, "bought", 40)]
    [InlineData(PurchaseFault.Declined, "8 Failed with reason: Declined", 0)]
    public void A_store_that_answers_late_is_heard_once(PurchaseFault? fault, string answer, double crystals)
    {
        var shop = Start();
        var late = new TaskCompletionSource<PurchaseFault?>();
        // The store waits for this task, so the test decides when the answer comes. Null stands
        // for a payment without a fault.
        store.Till.Ask = _ => late.Task;
        shop.Buy(40);
        game.Host.Pause(600);
        game.Host.Run(1);
        Assert.Empty(shop.Answers);

        late.SetResult(fault);
        game.Host.Run(1);

        Assert.Equal([answer], shop.Answers);
        Assert.Equal(crystals, shop.Crystals);
        // Only a declined purchase shows the error alert and is reported as failed. After a late
        // success neither may be there.
        Assert.Equal(fault != null, game.Host.Shows(Texts.KrgcInitErrorTitle) && reports.Contains("40 FailedPurchase"));
    }

    [Fact]
    public void A_store_that_did_not_open_is_opened_by_the_next_attempt_to_buy()
    {
        var shop = Start(storeOpens: false);
        var opening = new TaskCompletionSource<bool>();
        // The launch has used up the refusal. The next opening waits for this task and stays
        // undecided until the test completes it.
        store.Opens = opening.Task;

        shop.Buy(40);
        var prices = game.Vorn.GetPurchaseItemsPrices();
        game.Host.Run(0.2f);
        Assert.True(game.Host.Shows(Texts.KrgcShopErrorOffline));
        opening.SetResult(true);
        Assert.True(game.Host.Await(prices).Succeeded);
        shop.Buy(40);
        game.Host.Run(0.2f);

        Assert.Equal(["-1", "bought"], shop.Answers);
        // Two openings: the one refused at launch, and one shared by the first attempt to buy and
        // the request for prices. The last purchase needs none.
        Assert.Equal((40, 2), (shop.Crystals, store.Openings));
    }

    [Fact]
    public void A_subscription_takes_the_place_of_the_running_one()
    {
        var shop = Start();

        // Item 1 is the subscription "month" and item 12 is "year". Buying the second must end the
        // first.
        foreach (var id in new[] { 1, 12 })
        {
            shop.Buy(id);
            game.Host.Run(0.2f);
        }

        Assert.Equal((false, true), (store.Owns("month"), store.Owns("year")));
    }

    /// <summary>
    /// Day 0 is reported by the first start and cleared away. After 2 days the next start reports 1
    /// and 2. After 19 days it reports the latest seven, 13 to 19, and the older ones are dropped.
    /// </summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(2, "1 2")]
    [InlineData(19, "13 14 15 16 17 18 19")]
    public void Each_day_is_reported_once_and_never_more_than_a_week_of_them(int daysAway, string expected)
    {
        Start();
        game.Host.Pause(daysAway * 86_400 + 60);
        game.Host.Run(1);
        game.Host.Close();
        reports.Clear();

        Start();

        Assert.Equal(expected, string.Join(' ', reports.Where(line => line.StartsWith("day")).Select(line => line[4..])));
    }

    [Fact]
    public void A_currency_refuses_negative_amounts_and_reports_the_others()
    {
        var crystals = Start().GetCurrency(1)!;

        // Of the calls below, the two with -1 must change nothing and report nothing: 900 - 200 =
        // 700, and two lines follow the one for the day.
        crystals.ReplaceValue(new PDouble(900));
        crystals.AddValue(new PDouble(-1));
        crystals.SpendValue(new PDouble(-1));

        Assert.Equal(700, crystals.SpendValue(new PDouble(200)).Value);
        Assert.Equal(["day 0", "0 = 900 crystals", "900 - 200 crystals"], reports);
    }

    /// <summary>
    /// The number is replaced and the words around it stay. Twice 4.99 is 9.98 and is shown as 10,
    /// and 29.99 / 12 = 2.499 is shown as 2.5. Commas, points and no-break spaces may group
    /// thousands, so "1.299,50 kr." is 1299.5 and doubles to 2599. A "½" cannot be doubled but can
    /// be replaced, and "free" has no number at all.
    /// </summary>
    [Theory]
    [InlineData("$4.99", "$10", "$2.5")]
    [InlineData("4,99 €", "10 €", "2.5 €")]
    [InlineData("₹1,299.00", "₹2598", "₹2.5")]
    [InlineData("1.299,50 kr.", "2599 kr.", "2.5 kr.")]
    [InlineData("1\u00A0299 Ft", "2598 Ft", "2.5 Ft")]
    [InlineData("¥1,200", "¥2400", "¥2.5")]
    [InlineData("½ crown", "½ crown", "2.5 crown")]
    [InlineData("free", "free", "free")]
    public void Other_prices_keep_the_wording_of_the_store(string price, string twice, string monthly)
    {
        var item = new PurchaseVornItem(JSONNode.Object());
        item.Update("", price, "", null);

        Assert.Equal((twice, monthly), (item.ReplaceLocalizedPriceWithMultiplyer(2), item.ReplaceWithPeriodicPrice(29.99, 12)));
    }

    /// <summary>
    /// The name for one store wins over the common "iap", which steps in where the special name is
    /// missing.
    /// </summary>
    [Theory]
    [InlineData("""{"iap":"chest"}""", "chest chest")]
    [InlineData("""{"iap":"chest","iap_ios":"chest_i","iap_android":"chest_a"}""", "chest_i chest_a")]
    public void A_store_without_a_name_of_its_own_for_an_item_uses_the_common_one(string json, string names)
    {
        var item = new VornShopItem(JSONNode.Parse(json));

        Assert.Equal(names, $"{item.IosIapName} {item.AndroidIapName}");
    }

    public void Dispose() => server.Dispose();

    /// <summary>Copies the files as a kill at this moment would leave them.</summary>
    private static DataFolder CopyOf(DataFolder files)
    {
        var copy = DataFolder.Temporary();
        // The content is read through the folder's own TryRead, and a file for which it gives
        // nothing is left out of the copy.
        foreach (var file in Directory.GetFiles(files.Path, "*", SearchOption.AllDirectories))
            if (Path.GetRelativePath(files.Path, file) is var name && files.TryRead(name) is { } content)
            {
                // Files may lie in subfolders, such as vorn/state.dic, and writing a file does not
                // create its folder.
                Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(copy.Path, name))!);
                File.WriteAllBytes(Path.Combine(copy.Path, name), content);
            }

        return copy;
    }

    /// <summary>
    /// Without files the player's own folder is used, so a second call continues the first game's
    /// data. The store gets the same folder as the game. The game before is not closed, which makes
    /// it look killed.
    /// </summary>
    private TestShop Start(DataFolder? files = null, bool storeOpens = true)
    {
        store = new WatchedStore(new SandboxStore(files ?? player)) { Opens = Task.FromResult(storeOpens) };
        game = new BackendGame(server, files ?? player, machine: stage => stage.Platform.Store = store);
        return new TestShop(game, reports);
    }

    /// <summary>Wraps the sandbox store, reports each step of a purchase, and can refuse to open.</summary>
    private sealed class WatchedStore : IStore
    {
        public WatchedStore(SandboxStore till)
        {
            Till = till;
            till.Failed += (product, fault) => Failed?.Invoke(product, fault);
            till.Paid += purchase =>
            {
                // The step comes before the game hears of the payment, so a copy taken here shows
                // a purchase known to the store alone.
                Step?.Invoke(nameof(Paid));
                // Reported twice, as real stores may do.
                Paid?.Invoke(purchase);
                Paid?.Invoke(purchase);
            };
        }

        public event Action<Purchase>? Paid;

        public event Action<string, PurchaseFault>? Failed;

        public SandboxStore Till { get; }

        public Action<string>? Step { get; set; }

        /// <summary>
        /// Read anew at each opening, so a test can exchange it between two attempts.
        /// </summary>
        public required Task<bool> Opens { get; set; }

        public int Openings { get; private set; }

        public async Task<Reply<IReadOnlyList<StoreOffer>>> Open(IReadOnlyList<StoreProduct> products)
        {
            Openings++;
            // A refused opening does not reach the sandbox store. The failure converts to the
            // reply type.
            return await Opens ? await Till.Open(products) : new Failure(1, "Closed");
        }

        public bool Owns(string product) => Till.Owns(product);

        public void Buy(string product, string? replaced = null) => Till.Buy(product, replaced);

        public void Confirm(string transaction)
        {
            // Called on both sides of the confirmation: before it the store still holds the
            // purchase, after it the game's save must be enough.
            Step?.Invoke(nameof(Confirm));
            Till.Confirm(transaction);
            Step?.Invoke(nameof(Confirm));
        }
    }
}
