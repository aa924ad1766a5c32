using Tarrowind.GameCore.Services;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.Vorn;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>Runs alone, as it checks the log and the memory of the whole process.</summary>
[CollectionDefinition(DisableParallelization = true)]
[Collection(typeof(WholeGameTests))]
public sealed class WholeGameTests : IDisposable
{
    private const int Waves = 60, MostDefeats = 20, BattlesPerDay = 5, RichOffer = 6;
    private const string Clan = "Night Owls", Greeting = "Hello from the wall";

    private readonly Installation game = new();
    private readonly List<Course> battles = [];
    private Newcomer newcomer;

    public WholeGameTests() => newcomer = SitDown();

    private static ITestOutputHelper Paper => TestContext.Current.TestOutputHelper!;

    private int Won => battles.Count(static battle => battle.IsWon);

    /// <summary>Slow, so it runs only on request: <c>.ci/run</c> has the command.</summary>
    [Fact(Explicit = true)]
    public void A_newcomer_plays_from_the_first_start_to_the_last_wave_and_uses_all_that_the_game_has()
    {
        WinUpTo(1);
        Quit(hours: 1);
        WinUpTo(4);
        KillInBattle();
        WinUpTo(12);
        JoinClan();
        Quit(hours: 30);
        FindGreetingInChat();
        WinUpTo(17);
        KillInBattle();

        // The game isn't restarted between the two measurements, so that a leak would add up.
        WinUpTo(22);
        var early = MeasureInTown();
        WinUpTo(30);
        BuyCrystalsAndOffer();
        WinUpTo(Waves);
        var late = MeasureInTown();

        Quit(hours: 30);
        newcomer.GoToTown();
        TellOfBattles();
        CheckWhatWasKept();
        CheckGrowth(early, late);
        game.Quit();
        Assert.Empty(game.Errors);
    }

    public void Dispose() => game.Dispose();

    private static void CheckGrowth(Footprint early, Footprint late)
    {
        const int KB = 1 << 10, MB = 1 << 20;

        Assert.True(late.Hours - early.Hours > 0.75, "So short a run shows no leak.");
        Assert.InRange(late.Heap - early.Heap, long.MinValue, 2 * MB);
        Assert.InRange(late.Saves - early.Saves, long.MinValue, 16 * KB);
        // The database's write-ahead log grows to 4 MB before it is reused, and each of three analytics reports to 1 MB.
        Assert.InRange(late.Database, 1, 6 * MB);
        Assert.InRange(late.Reports, 1, 3 * MB + 64 * KB);
    }

    private Newcomer SitDown()
    {
        var player = new Newcomer(game.Host, seed: game.Starts);
        player.Decided += () => battles.Add(Course.Of(game.Host.Stage.Root.All<BattleScene>().Single().Battle));
        return player;
    }

    private void WinUpTo(int wave)
    {
        while (Won < wave)
        {
            // After every few battles, the window stays minimised for a day, which refills the hearts and the mine.
            if (battles.Count > 0 && battles.Count % BattlesPerDay == 0)
                game.Host.Pause(seconds: 24 * 60 * 60);
            newcomer.PlayBattle();
            Assert.Empty(game.Errors);
            Assert.Equal(Won, game.World.Battles.Level);
            Assert.True(battles.Count - Won <= MostDefeats, $"Too many defeats on the way to wave {battles[^1].Wave}.");
        }
    }

    private void Quit(int hours)
    {
        game.QuitAndStart(later: TimeSpan.FromHours(hours));
        newcomer = SitDown();
    }

    private void KillInBattle()
    {
        newcomer.PlayUntil(() => game.Host.Stage.Root.All<BattleScene>().Any(static scene => scene.Battle.World.BattleTime > 10));
        game.KillAndStart();
        newcomer = SitDown();
    }

    private Clansman OpenClans()
    {
        newcomer.GoToTown();
        var clansman = new Clansman(game.Host);
        clansman.Open();
        return clansman;
    }

    private void JoinClan()
    {
        var clansman = OpenClans();
        clansman.Register("Ann");
        clansman.Join(Clan);
        clansman.Write(Greeting);
        clansman.BackToTown();
    }

    private void FindGreetingInChat()
    {
        var clansman = OpenClans();
        Assert.True(clansman.Sees(Greeting), "The chat has lost the message.");
        clansman.BackToTown();
    }

    /// <summary>Buys crystals, then the offer that was too expensive when it opened by itself.</summary>
    private void BuyCrystalsAndOffer()
    {
        newcomer.GoToTown();
        var shop = game.World.Shopping;
        var price = game.World.Offers.GetActualOffers().Single(static offer => offer.Id == RichOffer).crytalsPrice;
        var pack = shop.ShopItems.First(item => item.crystals >= price);
        var before = shop.State.Crystals;

        newcomer.Tap(Sprites.Icons.Plus);
        newcomer.Tap(pack.LocalizedPrice);
        newcomer.Tap(Texts.KrgcUiTestStoreBuy);
        newcomer.Tap(Sprites.Icons.Close);
        Assert.Equal<double>(before + pack.crystals, shop.State.Crystals);

        // Opens the offer. On the way back to the town, the player buys it, as they can now afford it.
        newcomer.Tap(Texts.OfferRichName);
        newcomer.GoToTown();
    }

    private Footprint MeasureInTown()
    {
        newcomer.GoToTown();
        var footprint = Footprint.Of(game);
        Paper.WriteLine($"Wave {Won + 1}. {footprint}");
        return footprint;
    }

    /// <summary>
    /// Checks the player's progress. Call this after a restart, so that it comes from the save or the server's database.
    /// </summary>
    private void CheckWhatWasKept()
    {
        var world = game.World;
        Assert.Equal((Waves, 3), (world.Battles.Level, world.Battles.Castle));

        // A lesson also ends if its wave passes without it, so this counts only lessons whose last step the player has done.
        var done = world.Analytics.ToSaveData().Data["used_tutorial_keys"].Select(static key => key.Text);
        var lessons = world.Tutorial.State.Tutorials.Select(static lesson => lesson.TutorialData)
            .Where(lesson => done.Contains(lesson.Steps[^1].LocalizationKey)).Select(static lesson => lesson.TutorialName);
        Assert.Superset(new HashSet<string> { "main", "town hall", "wall", "artifacts", "clans" }, lessons.ToHashSet());

        Assert.NotEqual(PurchaserType.NEWBIE, KRGC.Features.Vorn()!.GetPurchaserType());
        Assert.Contains(RichOffer, world.Offers.OffersState.purchasedOffers);
        Assert.True(KRGC.Features.Ads()!.GenerateSaveData()["ads_mngr"]["vw_cntr"].AsInt() > 0, "No ad was seen to its end.");
        // Every mine has been emptied: otherwise its time would still be that of the first start, almost 0.
        Assert.All([1, 2, 3], castle => Assert.InRange(world.Battles.CastleTakeMoneyTimes[castle], 60, long.MaxValue));
        Assert.True(world.Fortune.State.TotalSpins > world.Config.data.fortune.firstOutcomes.Length);
        Assert.Contains(world.Artifacts.State.ArtifactSlots, static slot => slot.ArtifactId != 0);

        OpenClans().Write("Sixty!");
        Assert.Equal(Clan, KRGC.Features.Clans()!.Core.State.Clan?.Title);
    }

    private void TellOfBattles()
    {
        const int Step = 10;

        foreach (var waves in battles.GroupBy(static battle => (battle.Wave - 1) / Step))
        {
            var arrival = waves.First();
            var won = waves.Where(static battle => battle.IsWon).ToArray();
            Paper.WriteLine($"From wave {arrival.Wave}: {waves.Count() - won.Length} defeats. Victories took "
                + $"{won.Average(static battle => battle.Seconds):0} s and left {won.Average(static battle => battle.Wall):0%} "
                + $"of the wall. They came with {arrival.Gold:0} gold and the upgrades {arrival.Upgrades}.");
        }
    }
}
