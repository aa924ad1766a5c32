/*
 * Plays through purchases in the store, the barracks and a battle, and checks which screen the
 * player ends on and what is left in the purse. Each test builds its own Customer, opens a screen
 * directly and then taps the real buttons; Pack finds the buy button of a store item by its id.
 * Payments go through PlatformStore.Ask, which some tests replace with a task that they answer
 * later. Where a purchase must be saved, KillAndRestart comes before the check.
 */
using Tarrowind.Bulwarth.Battle.UI.Views;
using Tarrowind.Bulwarth.City.UI.Controllers;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.City.UI.Controllers.Store;
using Tarrowind.Bulwarth.UI.Store;

namespace Tarrowind.Bulwarth.Tests.City;

public class StoreTests
{
    /// <summary>
    /// Ids of two store items. The sums below rest on their configured values: the gold pack costs
    /// 20 crystals and the crystal pack brings 40.
    /// </summary>
    private const int PurseOfGold = 1, HandfulOfCrystals = 4;

    [Fact]
    public void A_double_click_buys_once_and_what_is_bought_outlives_a_kill()
    {
        var player = new Customer(wave: 5, crystals: 30);
        // The gold pack brings as much as the reward for winning the player's wave, so the
        // expected amount is read from the configuration.
        var gold = player.World.Config.collections.waves.At(5).winReward.money;
        player.Open(static screens => screens.ShowStoreScreen());

        player.DoubleClick(Pack(player, PurseOfGold));
        player.DoubleClick(Pack(player, HandfulOfCrystals));
        player.Host.Tap(player.All<Label>().Single(static label => label.Text == Texts.StoreTabBoosters));
        player.DoubleClick(player.Screens.Store.Boosters[0].BuyButton, thenSeconds: 0.1f);
        player.Escape();
        Assert.Equal(ScreenType.Store, player.Sees);
        player.KillAndRestart();

        // The crystals go 30, 10, 50, 48. If the double click had bought the crystal pack twice,
        // 88 would be left.
        Assert.Equal((gold, 30 - 20 + 40 - 2), player.Purse);
        Assert.Equal(1, player.World.Battles.BoosterSuperSpeedAmount);
    }

    [Theory]
    [InlineData(PurchaseFault.Cancelled)]
    [InlineData(PurchaseFault.Unavailable)]
    public void A_purchase_that_is_not_paid_brings_nothing_and_frees_the_store(PurchaseFault fault)
    {
        var player = new Customer(wave: 5);
        // The payment stays open until SetResult is called, which gives the test time to see the
        // loader between the tap and the answer.
        var answer = new TaskCompletionSource<PurchaseFault?>();
        player.PlatformStore.Ask = _ => answer.Task;
        player.Open(static screens => screens.ShowStoreScreen());

        player.Tap(Pack(player, HandfulOfCrystals));
        Assert.Single(player.All<Loader>());
        answer.SetResult(fault);
        player.Host.Run(0.5f);

        Assert.Empty(player.All<Loader>());
        Assert.Equal((ScreenType.Store, (0, 0)), (player.Sees, player.Purse));
    }

    [Fact]
    public void A_purchase_that_is_paid_after_the_player_has_left_for_battle_is_granted()
    {
        var player = new Customer(wave: 2);
        var answer = new TaskCompletionSource<PurchaseFault?>();
        player.PlatformStore.Ask = _ => answer.Task;
        player.Open(static screens => screens.ShowStoreScreen());
        player.Tap(Pack(player, HandfulOfCrystals));
        player.CloseStore();
        player.Tap(player.One<BattleButton>(), thenSeconds: 2);

        // Null means no fault, so the purchase is paid. The answer arrives during the battle, long
        // after the store was closed, and the 40 crystals must still reach the purse.
        answer.SetResult(null);
        player.Host.Run(0.5f);

        Assert.Equal((true, 40), (player.IsInBattle, player.Purse.Crystals));
    }

    [Fact]
    public void The_subscription_is_sold_once_and_kept()
    {
        var player = new Customer(wave: 5);
        player.Open(static screens => screens.ShowStoreScreen());
        player.Screens.Store.OnButtonClicked(TabType.Subscription);
        player.Host.NextFrame();

        player.Tap(player.One<SubscriptionTabController>().SubscribeButton);
        // The button goes dead as soon as the subscription is bought, which rules out a second
        // sale. The restart then proves that the purchase was saved.
        Assert.False(player.One<SubscriptionTabController>().SubscribeButton.IsInteractable);
        player.KillAndRestart();

        Assert.True(player.World.Shopping.State.IsHaveSubscription);
    }

    /// <summary>
    /// Both prices change while their page is on screen, so the labels must follow without the page
    /// being opened again. The subscription has a tab of its own, which has to be shown first.
    /// </summary>
    [Fact]
    public void An_open_page_follows_the_prices_that_the_platform_tells_late()
    {
        var player = new Customer(wave: 5);
        player.Open(static screens => screens.ShowStoreScreen());

        player.World.Shopping.ShopItems.Single(static item => item.id == HandfulOfCrystals).Update("EUR", "2,29 €", "", null);
        Assert.True(player.Host.Shows("2,29 €"));

        player.Screens.Store.OnButtonClicked(TabType.Subscription);
        player.Host.NextFrame();
        player.World.Shopping.Subscription!.Update("EUR", "5,49 €", "", null);
        Assert.True(player.Host.Shows(Texts.ShopSubPrice("5,49 €")));
    }

    /// <summary>
    /// The upgrade costs 80 gold, so the store must ask for the missing 50 or 20, not for the full
    /// price.
    /// </summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void Missing_gold_leads_through_the_store_and_its_crystals_back_to_the_upgrade(int gold)
    {
        var player = new Customer(wave: 3, gold);
        player.Open(static screens => screens.ShowBarracksScreen());

        player.Tap(player.Screens.Barracks.Item(UpgradeType.Archer).GoldButton, thenSeconds: 1.5f);
        Assert.Equal((ScreenType.Store, 80 - gold), (player.Sees, (double)player.Screens.Store.NotEnough));
        // Items 1 to 3 sell gold. While gold is missing, the store lists no others, so Pack can't
        // find the crystals yet.
        Assert.Equal([1, 2, 3], player.All<StoreItemController>().Select(static pack => pack.Item.id));

        // Without crystals, the first tap on the gold buys nothing but brings up the crystal
        // packs. The 40 crystals then cover the price of 20, and the second tap on the gold
        // completes the sum and leads back to the barracks.
        player.Tap(Pack(player, PurseOfGold));
        player.Tap(Pack(player, HandfulOfCrystals));
        Assert.Equal(ScreenType.Store, player.Sees);
        player.Tap(Pack(player, PurseOfGold));
        Assert.Equal(ScreenType.Barracks, player.Sees);

        // When opened again, the store must have forgotten the missing gold and the way back to the barracks.
        player.Escape();
        player.Open(static screens => screens.ShowBoosterStoreScreen());
        Assert.Equal((CurrencyType.None, 0), (player.Screens.Store.Mode, (double)player.Screens.Store.NotEnough));
        player.CloseStore();
        Assert.Null(player.Sees);
    }

    [Fact]
    public void The_barracks_show_the_upgrade_that_was_chosen_until_another_castle_sells_others()
    {
        var player = new Customer(wave: 30);
        player.Open(static screens => screens.ShowBarracksScreen());
        var damage = Item(UpgradeType.Archer);
        var criticalHits = Item(UpgradeType.ArcherProbabilityCriticalHitLvl);

        player.Tap(damage.Row.All<RoundButton>().Single());
        // The player has no gold, so this tap leads to the store. It still makes the critical hits
        // the chosen upgrade, and the choice must survive both the visit to the store and a
        // closing of the barracks.
        player.Tap(criticalHits.GoldButton, thenSeconds: 1.5f);
        Assert.Equal(ScreenType.Store, player.Sees);
        player.CloseStore();
        Assert.Equal((false, true), (damage.IsRunning, criticalHits.IsRunning));
        player.Escape();
        player.Open(static screens => screens.ShowBarracksScreen());
        Assert.Equal((false, true), (damage.IsRunning, criticalHits.IsRunning));

        player.Escape();
        // The castle changes while the barracks are closed. At the next opening, the choice made
        // under the old castle is dropped and the archer's upgrade is shown again.
        player.World.Battles.Castle = 2;
        player.Open(static screens => screens.ShowBarracksScreen());
        Assert.Equal((true, false), (damage.IsRunning, criticalHits.IsRunning));

        UpgradeItemController Item(UpgradeType upgrade) => player.Screens.Barracks.Item(upgrade);
    }

    [Fact]
    public void A_double_click_with_gold_for_one_upgrade_buys_it_and_does_not_lead_to_the_store()
    {
        var player = new Customer(wave: 3, gold: 100);
        player.Open(static screens => screens.ShowBarracksScreen());

        // The first click takes 80 of the 100 gold. The 20 that are left can't pay for anything
        // more at that price, so if the second click counted, it would open the store.
        player.DoubleClick(player.Screens.Barracks.Item(UpgradeType.Archer).GoldButton);

        Assert.Equal((ScreenType.Barracks, (20, 0)), (player.Sees, player.Purse));
    }

    [Fact]
    public void Whoever_clicks_on_when_the_store_opens_by_itself_buys_nothing()
    {
        var player = new Customer(wave: 3, crystals: 100);
        player.Open(static screens => screens.ShowBarracksScreen());

        // The three taps come about 0.4, 0.65 and 0.9 seconds after the one that opens the store.
        // With 100 crystals the player could pay for the gold, so an untouched purse shows that
        // early taps are ignored. Tests that want to buy wait 1.5 seconds instead.
        player.Tap(player.Screens.Barracks.Item(UpgradeType.Archer).GoldButton, thenSeconds: 0.4f);
        for (var clicks = 0; clicks < 3; clicks++)
            player.Tap(Pack(player, PurseOfGold), thenSeconds: 0.25f);

        Assert.Equal((ScreenType.Store, (0, 100)), (player.Sees, player.Purse));
    }

    [Fact]
    public void The_store_stays_open_until_the_player_can_pay_what_they_came_for()
    {
        var player = new Customer(wave: 3, crystals: 30);
        // The 50 are the crystals still missing, not a price: the 30 in the purse don't count
        // towards them. The first pack lowers the need to 10, and the second covers it and closes
        // the store.
        player.Open(static screens => screens.ShowStoreScreen(50, CurrencyType.Crystals, null));
        player.Host.Run(1);

        player.Tap(Pack(player, HandfulOfCrystals));
        Assert.Equal((ScreenType.Store, 10), (player.Sees, (double)player.Screens.Store.NotEnough));
        player.Tap(Pack(player, HandfulOfCrystals));

        Assert.Null(player.Sees);
    }

    /// <summary>
    /// At wave 2, one defeat brings only a tooltip in the barracks, and the second opens the way to
    /// the store. At wave 3, no defeat is needed.
    /// </summary>
    [Theory]
    [InlineData(2, 1, ScreenType.Barracks)]
    [InlineData(2, 2, ScreenType.Store)]
    [InlineData(3, 0, ScreenType.Store)]
    public void A_newcomer_is_sent_to_the_store_only_after_two_defeats(int wave, int defeats, ScreenType expected)
    {
        var player = new Customer(wave);
        for (var i = 0; i < defeats; i++)
            player.World.Analytics.WaveEnded(Bulwarth.World.Ads.BattleResult.Lose, wave, 0);
        player.Open(static screens => screens.ShowBarracksScreen());

        player.Tap(player.Screens.Barracks.Item(UpgradeType.Archer).GoldButton);

        Assert.Equal((expected, expected == ScreenType.Barracks), (player.Sees, player.All<Tooltip>().Any()));
    }

    [Fact]
    public void The_last_crystals_buy_a_booster_and_only_the_next_tap_leads_to_more_crystals()
    {
        var player = new Customer(wave: 12, crystals: 2);
        player.Open(static screens => screens.ShowBoosterStoreScreen());
        var store = player.Screens.Store;
        var speed = player.Screens.Store.Boosters[0];

        // The first click spends both crystals. The second finds the purse empty but must not
        // switch to the currency tab. The icon is invisible just after the purchase and has to be
        // back about a second later, when a new tap counts again.
        player.DoubleClick(speed.BuyButton, thenSeconds: 0.1f);
        Assert.Equal((TabType.Boosters, 0), (store.ShownTab, speed.Icon.Alpha));
        player.Host.Run(1.2f);
        Assert.Equal(1, speed.Icon.Alpha);
        player.Tap(speed.BuyButton);

        Assert.Equal((TabType.Currency, 1), (store.ShownTab, player.World.Battles.BoosterSuperSpeedAmount));
    }

    [Fact]
    public void An_empty_booster_opens_the_store_in_battle_and_the_battle_waits_for_it()
    {
        var player = new Customer(wave: 17, crystals: 6);
        player.One<CitySceneController>().StartBattle(new());
        player.Host.Run(3);
        // Closes the list of the wave's tasks.
        player.Escape();
        var battle = player.One<BattleScene>().Battle;

        player.Tap(player.All<BoosterButtonView>().Single(static button => button.BoosterType == BoosterType.Hurricane));
        var store = player.One<StoreAlertController>();
        Assert.Equal((TabType.Boosters, true), (store.ShownTab, battle.State.BattlePaused.CurrentValue));
        // At this wave the alert offers two boosters, so the one to buy is looked up by type and
        // not by position.
        Assert.Equal([BoosterType.MagicWand, BoosterType.Hurricane], store.Boosters.Select(static item => item.BoosterType));
        player.Tap(store.Boosters.Single(static item => item.BoosterType == BoosterType.Hurricane).BuyButton);
        player.Tap(store.CloseButton!);

        // The battle has its own view of the save, and the booster bought in the alert must show
        // up there. Only closing the alert lets the battle go on.
        Assert.Equal((1, false), (battle.Save.BoosterHurricaneAmount, battle.State.BattlePaused.CurrentValue));
    }

    /// <summary>The player owns a wand as a reward, five waves before it is unlocked.</summary>
    [Fact]
    public void Boosters_used_up_and_bought_in_a_battle_leave_every_other_button_in_its_place()
    {
        var player = new Customer(wave: 10, crystals: 6);
        player.World.Battles.BoosterMagicWandAmount = 1;
        player.One<CitySceneController>().StartBattle(new());
        player.Host.Run(3);
        var wand = Button(BoosterType.MagicWand);
        var recall = player.One<GoHomeButtonView>();
        // The places are taken while the wand is still owned. Using up the last one and buying
        // another booster both change what the row has to show, and neither may shift these two
        // buttons.
        var places = (PlaceOf(wand), PlaceOf(recall));

        player.Tap(wand);
        player.Host.Tap(Texts.BattleBoosterUse);
        player.Host.Run(1);
        Assert.Equal(places, (PlaceOf(wand), PlaceOf(recall)));

        player.Tap(wand);
        var store = player.One<StoreAlertController>();
        player.Tap(store.Boosters.Single(static item => item.BoosterType == BoosterType.Hurricane).BuyButton);
        player.Tap(store.CloseButton!);
        Assert.Equal(places, (PlaceOf(wand), PlaceOf(recall)));

        player.Tap(Button(BoosterType.Hurricane));
        player.Host.Tap(Texts.BattleBoosterUse);
        player.Host.Run(0.5f);
        Assert.Equal(0, player.World.Battles.BoosterHurricaneAmount);

        BoosterButtonView Button(BoosterType type) => player.All<BoosterButtonView>().Single(button => button.BoosterType == type);

        // Measured on the screen and not within the parent, so a shift of any container around the
        // button is noticed too.
        static Vector2 PlaceOf(Widget button) => button.ToScreen(Vector2.Zero);
    }

    [Fact]
    public void An_open_store_leaves_nothing_to_the_garbage_collector()
    {
        var player = new Customer(wave: 12, crystals: 5);
        player.Open(static screens => screens.ShowStoreScreen());

        foreach (var tab in Enum.GetValues<TabType>())
        {
            player.Screens.Store.OnButtonClicked(tab);
            // Two seconds let the tab finish what it does on opening. Only the single frame after
            // that is measured, and it must leave nothing on the heap.
            player.Host.Run(2);
            Assert.Equal(0, Heap.LeftBy(player.Host.NextFrame));
        }
    }

    /// <summary>
    /// Single makes this fail when the pack isn't on the page, so a test must first bring up the
    /// tab or list that holds it.
    /// </summary>
    private static FaceButton Pack(Customer player, int id) =>
        player.All<StoreItemController>().Single(pack => pack.Item.id == id).BuyButton;
}
