/*
 * Checks the states a player carries between battles: hearts, artifacts, upgrades, balances and
 * victories. Most tests build a manager over JSON in memory, call its methods and compare its
 * state, without any screen. The heart tests share the field now as their clock: Lives hands it to
 * the manager as a function, so moving the field forward lets time pass without waiting.
 */
using Tarrowind.Bulwarth.World.Artifact;
using Tarrowind.Bulwarth.World.Lives;

namespace Tarrowind.Bulwarth.Tests.World;

public sealed class WorldStateTests
{
    private long now = 10_000;

    /// <summary>
    /// A heart takes 600 seconds. The first is lost at 10,000, so it is due at 10,600, and the
    /// second loss at 10,200 must not push that back.
    /// </summary>
    [Fact]
    public void A_lost_heart_grows_again_from_the_moment_it_was_lost()
    {
        var lives = Lives();

        lives.Decrement();
        now += 200;
        lives.Decrement();
        lives.Tick();
        Assert.Equal((3, 10_600L), (lives.State.Hearts, lives.State.NextHeartAvailTime));

        // After a long absence, both lost hearts are due. Each tick returns only one.
        now += 4_000;
        lives.Tick();
        Assert.Equal(4, lives.State.Hearts);
        lives.Tick();
        // A third tick finds the hearts full and must not add a sixth.
        lives.Tick();
        Assert.Equal(5, lives.State.Hearts);
    }

    [Fact]
    public void Nobody_loses_a_heart_while_he_is_immortal()
    {
        var lives = Lives();

        // Time is added to what remains. 100 seconds from 10,000 end at 10,100; another 600,
        // bought at 10,060, move the end to 10,700, which is 640 seconds from then.
        lives.EnableImmortality(100);
        now += 60;
        lives.EnableImmortality(600);
        lives.Decrement();
        Assert.Equal((5, now + 640), (lives.State.Hearts, lives.State.ImmortalEndsTime));

        // At the very second of the end the protection is over, so this defeat costs a heart.
        now += 640;
        lives.Decrement();
        Assert.Equal(4, lives.State.Hearts);
    }

    /// <summary>
    /// DefeatCostsLife is what the player is told, and Decrement is what happens, so both are held
    /// against the same expectation. Hearts of 0 and -1 must stay unchanged, and 0 seconds of
    /// immortality must protect nobody.
    /// </summary>
    [Theory]
    [InlineData("hearts are left", 3, 0, true)]
    [InlineData("lives are unlimited", 3, 60, false)]
    [InlineData("they were when the battle began, and no heart is left", 0, 0, false)]
    [InlineData("the player has not been to the city yet", -1, 0, false)]
    public void A_defeat_takes_a_heart_exactly_when_it_is_announced(string when, int hearts, int unlimitedSeconds, bool expected)
    {
        var lives = Lives();
        lives.State.Hearts = hearts;
        lives.EnableImmortality(unlimitedSeconds);

        Assert.True(expected == lives.DefeatCostsLife, when);
        lives.Decrement();
        Assert.Equal(expected ? hearts - 1 : hearts, lives.State.Hearts);
    }

    [Fact]
    public void What_is_worn_counts_once_however_often_it_is_changed()
    {
        var config = TestConfiguration.Load();
        // Slot 3 holds an artifact with the id 777, and loading has to survive it. Slot 1 already
        // wears artifact 8, so its power must count right after Initialize.
        var saves = TestSaves.With("artifacts", """
            {"available_artifacts":[8,9],"slot_artifacts":[{"id":1,"artifact":8,"new_artifacts":2},{"id":3,"artifact":777}]}
            """);
        var artifacts = new ArtifactManager(new ArtifactState(), config, saves);
        artifacts.Initialize();
        var weak = config.collections.artifacts[8];
        var strong = config.collections.artifacts[9];
        Assert.Equal(Power(1), artifacts.GetValueForStat(StatType.WallHealth));

        // Both artifacts strengthen the wall. Changing back and forth must leave the power of the
        // last one alone, not a sum, and removing it must lead back to exactly 0.
        artifacts.InstallArtifact(strong);
        artifacts.InstallArtifact(weak);
        artifacts.InstallArtifact(strong);
        Assert.Equal(Power(9), artifacts.GetValueForStat(StatType.WallHealth));

        artifacts.RemoveArtifact(strong);
        Assert.Equal(0, artifacts.GetValueForStat(StatType.WallHealth));

        float Power(int stat) => config.collections.artifactStats[stat].power;
    }

    [Fact]
    public void Upgrades_are_kept_for_each_castle()
    {
        var saves = TestSaves.With("upgrades", """
            {"skill_points":4,"upgrades_by_castle":[{"castle":1,"archer_lvl":3,"magician_probality_critical_hit_lvl":2}]}
            """);
        var upgrades = new UpgradingManager(new UpgradingState(), TestConfiguration.Load(), saves);
        upgrades.Initialize();

        // The save knows only castle 1. Asking for castle 2 creates its storage, which must then
        // be written as the second entry.
        upgrades.State.GetStorageByKey(2).WallLevel++;
        Assert.True(upgrades.SpendTokens(4));
        Assert.False(upgrades.SpendTokens(1));

        var first = upgrades.State.GetStorageByKey(1);
        Assert.Equal((3, 2), (first.ArcherLevel, first.MagicianProbabilityCriticalHitLvl));
        var written = JSONNode.Parse(saves.Saved("upgrades"));
        Assert.Equal((0, 3, 1), (written["skill_points"].AsInt(), written["upgrades_by_castle"][0]["archer_lvl"].AsInt(),
            written["upgrades_by_castle"][1]["wall_lvl"].AsInt()));
    }

    [Fact]
    public void Nobody_spends_more_than_he_has()
    {
        // Crystals that can't be read count as none, so adding 3 gives 3, and the money beside
        // them still loads. The negative gift of 5 must not bring the empty purse below 0.
        var saves = TestSaves.With("shopping", $$"""{"crystals":"tampered","money":"{{new PDouble(100)}}"}""");
        var shop = new WorldManagers(TestConfiguration.Load(), saves).Shopping;

        Assert.False(shop.SpendMoney(101));
        Assert.True(shop.SpendMoney(100));
        shop.AddMoney(-5);
        shop.AddCrystals(3);

        Assert.Equal((0, 3), ((int)(double)shop.State.Money, (int)(double)shop.State.Crystals));
    }

    [Fact]
    public void Sixty_victories_lead_through_three_castles()
    {
        var config = TestConfiguration.Load();
        var battles = new BattleSaveState();
        // MoveOn after a victory leads to the next castle when the old one is finished. Without it
        // the victories would pile up in castle 1.
        while (battles.Level < config.collections.waves.Count())
        {
            battles.WinWave(config);
            battles.MoveOn(config);
        }

        Assert.Equal(60, battles.Level);
        Assert.Equal(new Dictionary<int, int> { [1] = 20, [2] = 20, [3] = 20 }, battles.CastleWaves);
    }

    [Fact]
    public void A_new_castle_is_announced_once_however_long_the_player_stays_in_the_old_one()
    {
        var world = new WorldManagers(TestConfiguration.Load()) { Battles = { Level = 19, CastleWave = 19 } };

        // MoveOn is left out on purpose, so the player keeps winning in castle 1. The 20th victory
        // earns the announcement, and the next two earn none. The query is lazy: the waves are won
        // while the assertion reads it.
        var announced = Enumerable.Range(0, 3).Select(_ =>
        {
            world.Battles.WinWave(world.Config);
            return world.Announcements.Earned.Length;
        });

        Assert.Equal([1, 0, 0], announced);
    }

    private LivesManager Lives()
    {
        var config = TestConfiguration.Load();
        // The lambda reads the field at the time of the call, so later changes of now reach the
        // manager.
        var lives = new LivesManager(new LivesState(), config, new SavesInMemory(), () => now);
        lives.Initialize();
        lives.Init(config.data.hearts.heartsCount, config.data.hearts.timeToRepairHeart);
        return lives;
    }
}
