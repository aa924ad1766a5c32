/*
 * Checks the way from the town's battle button into a battle, and the rules by which boosters open
 * and are given. The tests of the way drive a Customer: they set its save directly, tap, and read
 * the open screen or look for the battle. The tests of the booster rules need no screen and work
 * on WorldManagers alone. Two clocks are in play: Host.Run moves the screens, while the game's
 * time stands still until a test changes Now. Where it matters that something was saved,
 * KillAndRestart comes before the last check.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Booster;
using Tarrowind.Bulwarth.City.UI.Controllers;
using Tarrowind.Bulwarth.UI.Store;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.Bulwarth.Tests.City;

/// <summary>What the player sees between tapping the town's battle button and the battle.</summary>
public class DepartureTests
{
    /// <summary>
    /// The last case meets all three conditions at once, and the missing lives win. The third shows
    /// that an owned booster brings up the selection even in wave 3, and the fourth that wave 12
    /// does so without one.
    /// </summary>
    [Theory]
    [InlineData(3, 5, 0, 0, null)]
    [InlineData(3, 5, 500, 0, ScreenType.AlertBeforeIntoBattle)]
    [InlineData(3, 5, 500, 1, ScreenType.SelectBooster)]
    [InlineData(12, 5, 0, 0, ScreenType.SelectBooster)]
    [InlineData(12, 0, 500, 1, ScreenType.NoLives)]
    public void Lives_come_first_then_boosters_then_the_reminder(
        int wave, int hearts, int gold, int boosters, ScreenType? expected)
    {
        var player = new Customer(wave, gold);
        SetHearts(player, hearts);
        player.World.Battles.BoosterSuperDamageAmount = boosters;

        ToBattle(player);

        // Single demands exactly one screen system on the stage, in the town as in the battle;
        // null means that it has no screen open.
        Assert.Equal(expected, player.All<ScreenSystem>().Single().Current?.Type);
        Assert.Equal(expected == null, player.IsInBattle);
    }

    /// <param name="seconds">Time between the two clicks. At 0 both arrive in one frame, as after a hitch.</param>
    [Theory]
    [InlineData(3, 0, 0, null)]
    [InlineData(3, 0, 0.08f, null)]
    [InlineData(3, 0, 0.35f, null)]
    [InlineData(3, 500, 0, ScreenType.AlertBeforeIntoBattle)]
    [InlineData(3, 500, 0.08f, ScreenType.AlertBeforeIntoBattle)]
    [InlineData(12, 0, 0, ScreenType.SelectBooster)]
    [InlineData(12, 0, 0.08f, ScreenType.SelectBooster)]
    public void A_double_click_in_the_town_goes_one_step_and_into_one_battle(
        int wave, int gold, float seconds, ScreenType? expected)
    {
        var player = new Customer(wave, gold);
        var host = player.Host;
        // The place is fixed before the first click, since the second must land on the same spot
        // even if the button is covered or gone by then.
        var at = player.Host.MiddleOf(player.One<BattleButton>());

        for (var click = 0; click < 2; click++)
        {
            host.Press(at.X, at.Y);
            host.Release(at.X, at.Y);
            if (seconds > 0)
                host.Run(seconds);
        }

        host.Run(2);
        Assert.Equal(expected, player.All<ScreenSystem>().Single().Current?.Type);
        // The horn tells how many battles began: a second one started by the second click would
        // make it 2.
        Assert.Equal(expected == null ? 1 : 0, host.Speaker.Played.Count(static sound => sound == Sounds.WaveHorn));
    }

    [Fact]
    public void A_screen_whose_pictures_come_late_stays_faint_and_then_works()
    {
        var player = new Customer(wave: 12);
        var screen = player.Screens.SelectBooster;

        player.Screens.ShowSelectBoostersScreen();
        // With the pictures held back, the screen may reach an opacity of 0.3 at most; once they
        // are let through, half a second must bring it to exactly 1 before its button is tried.
        player.Host.RunWithoutPictures(0.2f);
        Assert.InRange(screen.Alpha, 0, 0.3f);

        player.Host.Run(0.5f);
        Assert.Equal(1, screen.Alpha);
        player.Tap(screen.BattleButton, thenSeconds: 2);
        Assert.True(player.IsInBattle);
    }

    /// <summary>
    /// The limit itself counts as rested: after 299 seconds the same tap leads straight into
    /// battle, after 300 the reminder stands in the way again.
    /// </summary>
    [Theory]
    [InlineData(299, true)]
    [InlineData(300, false)]
    public void The_reminder_leads_to_the_upgrades_and_then_rests_for_five_minutes(int seconds, bool fights)
    {
        var player = new Customer(wave: 3, gold: 500);
        ToBattle(player);
        // Declining the reminder leads to the barracks instead of the battle, so the player has to
        // leave that screen before tapping the battle button again.
        player.Host.Tap(Texts.PromptNo);
        player.Host.Run(0.5f);
        Assert.Equal(ScreenType.Barracks, player.Sees);
        player.Escape();
        player.Now += seconds;
        player.Host.Run(0.5f);

        ToBattle(player);

        Assert.Equal(fights, player.IsInBattle);
    }

    [Fact]
    public void Only_the_boosters_that_are_shown_as_taken_come_along_also_through_the_reminder()
    {
        // By wave 15 all three boosters are open, so stock and selection alone decide what comes
        // along.
        var player = new Customer(wave: 15, gold: 500);
        var save = player.World.Battles;
        save.BoosterSuperSpeedAmount = 1;
        save.BoosterSuperProductionAmount = 1;
        save.BoosterSuperDamageAmount = 2;
        ToBattle(player);
        var slots = player.Screens.SelectBooster.Boosters;
        // The double click must count as one choice; a second toggle would leave the slot
        // unselected, and the check after the reminder would fail.
        player.DoubleClick(slots[0]);
        player.Tap(slots[2]);
        player.Tap(player.Screens.SelectBooster.BattleButton);
        player.Host.Tap(Texts.PromptNo);
        player.Host.Run(0.5f);
        player.Escape();
        player.Now += 300;

        ToBattle(player);
        Assert.Equal([true, false, true], slots.Select(static slot => slot.Selected));
        // Takes the first booster back out, so that only the third is left. Its stock falls from 2
        // to 1 and the others keep their 1, although the last button is double-clicked too.
        player.Tap(slots[0].ActionButton);
        player.Tap(player.Screens.SelectBooster.BattleButton);
        player.DoubleClick(player.All<Button>().Single(static button => button.Text == Texts.PromptYes), thenSeconds: 2);

        var battle = player.One<BattleScene>().Battle;
        Assert.Equal((1, 1, 1), (save.BoosterSuperSpeedAmount, save.BoosterSuperProductionAmount, save.BoosterSuperDamageAmount));
        Assert.False(((Filter)battle.World.Filter<SuperDamageBooster>()).IsEmpty);
        Assert.True(((Filter)battle.World.Filter<SuperSpeedBooster>()).IsEmpty);
    }

    /// <summary>
    /// Wave 12 gives the first booster to a player who has none, while a stock of 3 stays at 3.
    /// Wave 11 introduces nothing, and waves 13 and 14 give only the second and the third.
    /// </summary>
    [Theory]
    [InlineData(11, 0, "0 0 0")]
    [InlineData(11, 3, "3 3 3")]
    [InlineData(12, 0, "1 0 0")]
    [InlineData(12, 3, "3 3 3")]
    [InlineData(13, 0, "0 1 0")]
    [InlineData(14, 0, "0 0 1")]
    public void Each_booster_is_given_once_and_alone_in_its_first_wave(int wave, int owned, string expected)
    {
        var world = new WorldManagers(TestConfiguration.Load()) { Battles = { Level = wave - 1 } };
        var all = Bulwarth.World.Shopping.BoosterShop.Permanent;
        foreach (var booster in all)
        {
            world.Battles.IncrementBooster(booster, owned);
            // Called twice on purpose: the second call must not add another one.
            world.Boosters.GiveFirst(booster);
            world.Boosters.GiveFirst(booster);
        }

        Assert.Equal(expected, string.Join(' ', all.Select(world.Boosters.Stock)));
    }

    /// <param name="expected">The stock of each of the three boosters before wave 12, 13, 14 and 15.</param>
    [Theory]
    [InlineData(0, "1 0 0, 1 1 0, 1 1 1, 1 1 1")]
    [InlineData(3, "4 3 3, 4 4 3, 4 4 4, 4 4 4")]
    public void The_victory_that_opens_a_booster_brings_one_whatever_the_player_owns(int owned, string expected)
    {
        // Ten waves are won, so the first victory below leads to wave 12 and the fourth to wave
        // 15.
        var world = new WorldManagers(TestConfiguration.Load()) { Battles = { Level = 10, CastleWave = 10 } };
        var all = Bulwarth.World.Shopping.BoosterShop.Permanent;
        foreach (var booster in all)
            world.Battles.IncrementBooster(booster, owned);

        // The sequence is lazy: the victories happen while string.Join walks through it in the
        // assertion. Walking through it a second time would win four more waves.
        var stocks = Enumerable.Range(0, 4).Select(_ =>
        {
            world.Battles.WinWave(world.Config);
            // The victory has already brought the new booster, so the gift must add nothing. With
            // 3 owned, the first victory makes 4 3 3, not 5 3 3.
            foreach (var booster in all)
                world.Boosters.GiveFirst(booster);
            return string.Join(' ', all.Select(world.Boosters.Stock));
        });

        Assert.Equal(expected, string.Join(", ", stocks));
    }

    /// <param name="expected">For each booster, the first wave in which it can be taken along.</param>
    [Theory]
    [InlineData(5, 0, "12 13 14", "12 13 14")]
    [InlineData(5, 1, "12 13 14", "5 5 5")]
    [InlineData(12, 0, "12 13 14", "12 13 14")]
    [InlineData(12, 1, "12 13 14", "12 13 14")]
    [InlineData(13, 1, "12 13 14", "13 13 14")]
    [InlineData(45, 0, "12 13 14", "45 45 45")]
    [InlineData(5, 0, "12 12 12", "12 13 13")]
    [InlineData(5, 0, "12 13 13", "12 13 14")]
    public void A_booster_opens_in_its_wave_or_once_owned_but_never_in_a_wave_that_introduces_an_earlier_one(
        int wave, int owned, string introduced, string expected)
    {
        // In wave 5 an owned booster opens at once. In wave 12, which introduces the first, the
        // owned second and third still wait for 13 and 14. If all three are set to wave 12, the
        // first opens there and the others in 13.
        var all = Bulwarth.World.Shopping.BoosterShop.Permanent;
        var waves = introduced.Split(' ').Select(int.Parse).ToArray();
        var configuration = TestConfiguration.Load((main, _, _) =>
        {
            // The place in the list picks the wave from the test's data, while the booster's own
            // number picks its entry in the configuration; the two need not agree.
            foreach (var (booster, place) in all.Select(static (booster, place) => (booster, place)))
                main["collections"]["boosters"][(int)booster]["unlock_wave"] = waves[place];
        });
        var world = new WorldManagers(configuration) { Battles = { Level = wave - 1 } };
        foreach (var booster in all)
            world.Battles.IncrementBooster(booster, owned);

        // ToArray settles the answers now. The loop below changes Level, on which they depend.
        var opening = all.Select(world.Boosters.OpeningWave).ToArray();

        Assert.Equal(expected, string.Join(' ', opening));
        foreach (var (booster, opens) in all.Zip(opening))
        {
            // Level counts the waves already won, so it is one less than the wave to be played.
            world.Battles.Level = opens - 1;
            Assert.True(world.Boosters.IsOpen(booster));
        }
    }

    [Fact]
    public void A_locked_booster_tells_its_wave_and_is_neither_taken_nor_sold()
    {
        // Wave 13 introduces the second booster, so the third waits for 14 although one is in
        // stock. The crystals are there so that a lack of them is not what prevents a sale.
        var player = new Customer(wave: 13, crystals: 8);
        player.World.Battles.BoosterSuperDamageAmount = 1;
        ToBattle(player);
        var slot = player.Screens.SelectBooster.Boosters[2];

        player.DoubleClick(slot);
        player.Tap(slot.ActionButton);

        Assert.Equal((ScreenType.SelectBooster, false), (player.Sees, slot.Selected));
        Assert.Contains(slot.All<TextLine>(), static line => line.Text == Texts.LockedUntil(14));
    }

    [Theory]
    [InlineData(15, 0)]
    [InlineData(13, 0)]
    public void An_empty_slot_leads_to_the_boosters_of_the_store_and_back(int wave, int slot)
    {
        // The first booster was introduced in wave 12 and its gift is not made up for later, so
        // its slot is empty in both cases.
        var player = new Customer(wave, crystals: 8);
        ToBattle(player);
        var booster = player.Screens.SelectBooster.Boosters[slot];

        // A tap on an empty slot opens the store instead of selecting. After the purchase, closing
        // the store returns to the selection, where the same tap now selects.
        player.Tap(booster);
        Assert.False(booster.Selected);
        player.Tap(player.Screens.Store.Boosters.Single(item => item.BoosterType == booster.Booster).BuyButton);
        player.CloseStore();
        player.Tap(booster);

        Assert.True(booster.Selected);
    }

    /// <summary>
    /// A life costs 10 crystals. With 10 a second payment could not go through anyway; only 25
    /// would let a double click pay twice and leave 5 instead of 15.
    /// </summary>
    [Theory]
    [InlineData(10)]
    [InlineData(25)]
    public void A_double_click_pays_for_one_life(int crystals)
    {
        var player = WithoutLives(crystals);

        player.DoubleClick(player.One<CrystalButton>(), thenSeconds: 2);
        Assert.True(player.IsInBattle);
        player.KillAndRestart();

        Assert.Equal((1, crystals - 10), (player.World.Lives.State.Hearts, player.Purse.Crystals));
    }

    [Fact]
    public void Without_lives_and_crystals_the_store_leads_back_and_waiting_ends_the_question()
    {
        var player = WithoutLives(crystals: 7);

        player.Tap(player.One<CrystalButton>());
        // 3 is what is missing from the price: 10 - 7.
        Assert.Equal((ScreenType.Store, 3), (player.Sees, (double)player.Screens.Store.NotEnough));
        player.CloseStore();
        Assert.Equal(ScreenType.NoLives, player.Sees);
        // SetHearts put the next heart 600 seconds ahead, so it arrives now; the question closes
        // by itself and the 7 crystals stay.
        player.Now += 600;
        player.Host.Run(0.5f);

        Assert.Equal((null, 1, 7), (player.Sees, player.World.Lives.State.Hearts, player.Purse.Crystals));
    }

    [Fact]
    public void An_advertisement_buys_a_life_until_three_are_seen()
    {
        var player = WithoutLives(crystals: 0);
        // Two advertisements count as seen just now, so the one below is the third and last.
        player.World.Lives.State.AdsWatchCount = 2;
        player.World.Lives.State.AdWatchTime = player.Now;

        player.DoubleClick(player.One<AdsWatchButton>().Btn);
        player.Host.Run(6);
        player.Host.Tap(Texts.KrgcUiAdTake);
        player.Host.Run(3);
        Assert.Equal((true, 1), (player.IsInBattle, player.World.Lives.State.Hearts));
        player.KillAndRestart();
        // The life is taken away again after the restart, as the question would not open
        // otherwise. It must now come without the advertisement button.
        SetHearts(player, 0);
        ToBattle(player);

        Assert.Equal(ScreenType.NoLives, player.Sees);
        Assert.Empty(player.All<AdsWatchButton>());
    }

    [Fact]
    public void An_advertisement_pays_although_a_life_has_grown_back_meanwhile()
    {
        var player = WithoutLives(crystals: 0);

        player.Tap(player.One<AdsWatchButton>().Btn);
        // The heart grows back while the advertisement is running, and the reward comes on top of
        // it: 1 + 1 = 2.
        player.Now += 600;
        player.Host.Run(6);
        player.Host.Tap(Texts.KrgcUiAdTake);
        player.Host.Run(3);

        Assert.Equal((true, 2), (player.IsInBattle, player.World.Lives.State.Hearts));
    }

    [Fact]
    public void A_defeat_after_endless_lives_have_ended_does_not_refill_the_hearts()
    {
        var player = new Customer(wave: 3);
        SetHearts(player, 0);

        // Starts from 0, the edge at which a loss has nothing left to take; the number must still
        // be 0 once saved and loaded.
        player.World.Lives.Decrement();
        player.World.Lives.Save();
        player.KillAndRestart();

        Assert.Equal(0, player.World.Lives.State.Hearts);
    }

    [Fact]
    public void The_developer_panel_takes_numbers_only()
    {
        var player = new Customer(wave: 3);
        player.Host.Stage.Application.IsForDeveloper = true;
        KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(GameCore.Ui.Fragments.CoreFragmentKind.DevMode);
        player.Host.Run(0.5f);
        var panel = player.One<DebugScreen>();
        // Zip fills the first three fields in order. Wave 12 is stored as 11 waves won, and the
        // word in the second field must change nothing.
        foreach (var (field, text) in panel.All<Field>().Zip(["12", "much", "7.5"]))
            field.Text = text;

        // ToArray fixes the list of buttons before the first tap, which may change the scene that
        // is being searched.
        foreach (var apply in panel.All<RoundButton>().ToArray())
            player.Tap(apply, thenSeconds: 0);
        player.KillAndRestart();

        Assert.Equal((11, 11, (7.5, 0)), (player.World.Battles.Level, player.World.Battles.CastleWave, player.Purse));
    }

    [Fact]
    public void Endless_lives_that_end_while_getting_ready_lead_to_the_question()
    {
        var player = new Customer(wave: 12);
        SetHearts(player, 0);
        player.World.Lives.State.ImmortalEndsTime = player.Now + 60;
        ToBattle(player);
        var screen = player.Screens.SelectBooster;
        // Lets the endless lives run out exactly while the selection is open. They let the player
        // in, so the selection's own button has to check the lives again.
        player.Now += 60;
        player.Tap(screen.BattleButton, thenSeconds: 2);

        Assert.Equal(ScreenType.NoLives, player.Sees);
    }

    /// <summary>
    /// Leaves the player in front of the question about missing lives, with the next heart 600
    /// seconds away.
    /// </summary>
    private static Customer WithoutLives(int crystals)
    {
        var player = new Customer(wave: 3, crystals: crystals);
        SetHearts(player, 0);
        ToBattle(player);
        return player;
    }

    private static void SetHearts(Customer player, int hearts)
    {
        player.World.Lives.State.Hearts = hearts;
        // Keeps a heart from growing until the test itself moves Now by 600.
        player.World.Lives.State.NextHeartAvailTime = player.Now + 600;
    }

    /// <summary>
    /// Two seconds are enough for the battle to load, or for a screen to open in its place.
    /// </summary>
    private static void ToBattle(Customer player) => player.Tap(player.One<BattleButton>(), thenSeconds: 2);
}
