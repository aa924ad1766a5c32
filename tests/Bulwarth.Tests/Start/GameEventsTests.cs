/*
 * Plays the real game headlessly, performs player actions through its world managers, and compares
 * the analytics events written to the data folder with the expected ones. The constructor brings
 * each test to the same point: a battle is running, the store accepts purchases, and the level is
 * then raised. Expect ends each test by reading the report file from the folder that the host was
 * given. It compares only events whose names the test mentions, but of those it wants the exact
 * number and order.
 */
using Tarrowind.Bulwarth.World.Ads;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>The analytics events that the real game reports for the player's actions.</summary>
public class GameEventsTests
{
    /// <summary>
    /// Parameters shared by many expected events, spliced into their text. Wave 6 follows from the
    /// constructor's Level = 5, as the reported wave is one higher than the level. The spaces at
    /// the ends keep the inner quotes apart from the delimiters, and Expect drops them.
    /// </summary>
    private const string Moment = """ "day":"0","session":1,"wave":6 """;

    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly DataFolder folder = DataFolder.Temporary();
    private readonly HeadlessHost host;
    private readonly WorldManagers world;

    public GameEventsTests()
    {
        host = new HeadlessHost(library, data: folder);
        host.Play(new Game());
        host.Run(1);
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.Run(2);
        ((SandboxStore)host.Stage.Platform.Store).Ask = static _ => Task.FromResult<PurchaseFault?>(null);
        world = host.Managers();
        // Set after the battle has begun, so the running battle is still wave 1 while events about
        // the player's progress report wave 6.
        world.Battles.Level = 5;
    }

    [Fact]
    public void Upgrades_are_reported_with_their_new_level()
    {
        world.Shopping.AddCrystals(100);
        world.Upgrades.State.SkillPoints = 9;
        var shop = world.UpgradeShop;

        shop.Buy(UpgradeType.Thrower, Currency.Crystals);
        shop.Buy(UpgradeType.Thrower, Currency.Crystals);
        // No event is expected for this purchase. Since upgrades_units is among the compared
        // names, an Archer event would make the test fail.
        shop.Buy(UpgradeType.Archer, Currency.Gold);
        shop.Buy(UpgradeType.MagicianProbabilityCriticalHitLvl, Currency.Crystals);
        shop.Buy(UpgradeType.Wall, Currency.Crystals);
        shop.Buy(UpgradeType.Production, Currency.SkillPoints);
        world.Analytics.WaveEnded(BattleResult.Lose, 6, 0.5f);
        // The castle changes between two purchases: the wall and perk events before it have the
        // key "2", the all-units event after it has "3".
        world.Battles.Castle = 2;
        shop.Buy(UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl, Currency.Crystals);

        Expect(
            $$"""upgrades_units "Thrower":{"1":{ {{Moment}} } }""",
            $$"""upgrades_units "Thrower":{"2":{ {{Moment}} } }""",
            $$"""upgrades_probability_critical_hit_unit "Magician":{"1":{ {{Moment}} } }""",
            $$"""upgrades_wall "2":{"1":{ {{Moment}} } }""",
            $$"""perks_upgrade "2":{"1":{ {{Moment}} } }""",
            """completed_wave "wave_6":{"lose":null,"upgrades":"A00T02M00P1W1","hp":0.5,"session":"1","day":"0"}""",
            $$"""upgrades_probability_critical_hit_allUnits "3":{"1":{ {{Moment}} } }""");
    }

    [Fact]
    public void Purchases_are_reported_with_the_crystals_that_are_left()
    {
        const int Purse = 1, Handful = 4, Subscription = 8;

        // The first Purse leaves no event; after 30 more crystals the second does, with 10 left. A
        // Hurricane takes 6 and leaves 4, and the second one sends nothing. Handful is reported
        // with 4, the balance before its 40 crystals arrive, so Subscription shows 44. The
        // purchaser type moves from NEWBIE to POORGUY after 1.99, and is MINNOW once 4.99 more is
        // paid.
        Buy(Purse);
        world.Shopping.AddCrystals(30);
        Buy(Purse);
        world.Boosters.Buy(BoosterType.Hurricane);
        world.Boosters.Buy(BoosterType.Hurricane);
        Buy(Handful);
        Buy(Subscription);

        Expect(
            $$"""buy_gold "1":{ {{Moment}},"current_crystal_currency":"10","type_of_purchaser":"NEWBIE"}""",
            $$"""buy_boosters "4":{ {{Moment}},"current_crystal_currency":"4","type_of_purchaser":"NEWBIE"}""",
            Paid("NEWBIE", Handful, "crystals_40", "1.99", crystals: 4),
            Paid("POORGUY", Subscription, "subscription_month", "4.99", crystals: 44),
            $$"""buy_subs "buy_subs":{ {{Moment}},"current_crystal_currency":"44","type_of_purchaser":"MINNOW"}""");

        // The parameters stand in the order in which they are sent, which differs from that in
        // Moment, because Expect compares text and not parsed objects.
        static string Paid(string purchaser, int id, string product, string dollars, int crystals) => $"""
            purchase_custom "type_of_purchaser":"{purchaser}","wave":6,"day":"0","session":1,"shop_id":"{id}",
            "product_id":"{product}","amount":"{dollars}","current_crystal_currency":"{crystals}"
            """;
    }

    [Fact]
    public void Spins_boosters_lives_castles_and_lessons_are_reported_in_their_forms()
    {
        world.Fortune.State.FreeSpins = 1;
        world.Fortune.SpinForFree();
        world.Fortune.ApplyReward();
        world.Fortune.SpinForCrystals();
        world.Analytics.BuyLife(isForCrystals: false);
        world.Analytics.WaveStarted(6, []);
        world.Analytics.WaveStarted(6, [BoosterType.SuperSpeed, BoosterType.SuperProduction]);
        // A quit wave is reported without upgrades or hp, although an hp of 1 is passed here. A
        // lost wave has both.
        world.Analytics.WaveEnded(BattleResult.Quit, 6, 1);
        world.Analytics.OpenNewCastle(2);
        world.Analytics.TutorialStepCompleted("A_LESSON");
        // The same lesson is completed twice, yet only one tutorial event is expected.
        world.Analytics.TutorialStepCompleted("A_LESSON");

        Expect(
            $$"""fortune_wheel "spin_for_free":{"reward":"Crystals", {{Moment}} }""",
            $$"""fortune_wheel "spin_for_crystals":{"reward":"Artifact", {{Moment}} }""",
            $$"""buy_life "ads":{ {{Moment}} }""",
            """start_wave "6":"without_booster" """,
            """start_wave "6":{"with_booster":{"0":1,"2":1} }""",
            """completed_wave "wave_6":{"quit":null,"session":"1","day":"0"}""",
            """open_new_castle "2":{"day":"0","session":1}""",
            """tutorial "A_LESSON":null""");
    }

    [Fact]
    public void A_battle_that_a_bonus_code_ends_is_reported_with_the_wave_that_was_played()
    {
        Assert.Single(host.Stage.Root.All<BattleScene>());
        // Replacing the wave ends the running battle. The event must name wave 1, which was being
        // played, and neither 6 from the raised level nor 12 from the replacement.
        world.Battles.ReplaceWave(12, world.Config);

        Expect("""completed_wave "wave_1":{"quit":null,"session":"1","day":"0"}""");
    }

    private void Buy(int item) => host.Await(world.Shopping.BuyShopItem(item));

    /// <param name="events">
    /// All events with these names, in order. Each is written as its name and its parameters, except those that all events have.
    /// White space is ignored.
    /// </param>
    private void Expect(params string[] events)
    {
        // Gives the game time to write its events before the file is read.
        host.Run(2);
        // The name is the text before the first space, so each expected event needs a space after
        // its name. Events with other names are ignored.
        var names = events.Select(static text => text.Split(' ')[0]).ToHashSet();
        // Rebuilds each line in the notation of the expected texts: the name, then "key":value
        // pairs joined by commas. A lesson becomes tutorial"A_LESSON":null, which equals the
        // expected text once its space is gone.
        var sent = File.ReadLines(Path.Combine(folder.Path, "reports", "profile.jsonl")).Select(JSONNode.Parse)
            .Where(line => names.Contains(line["name"].Text!))
            .Select(static line => line["name"].Text + string.Join(',', line["parameters"].Names
                .Except(["player_id", "config_version"]).Select(key => $"\"{key}\":{line["parameters"][key]}")));

        // Dense is applied before joining, as it would also remove the line breaks that separate
        // the events.
        Assert.Equal(string.Join('\n', events.Select(Dense)), string.Join('\n', sent.Select(Dense)));

        static string Dense(string text) => string.Concat(text.Where(static sign => !char.IsWhiteSpace(sign)));
    }
}
