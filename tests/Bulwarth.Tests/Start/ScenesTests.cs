/*
 * Plays the game from scene to scene and checks where each path leads and which progress outlives
 * a restart. `Enter` shows a game in the current host and goes on from the opening picture, while
 * `StartAgain` closes that host, moves the server's clock and enters anew with the same player
 * folder. Battles are not fought: a test sets health to zero and runs the host until the game has
 * drawn its conclusions. `Battle` and `World` are looked up through `host` at each use, so they
 * follow every restart.
 */
using Tarrowind.Bulwarth.SceneManagment;
using Tarrowind.Bulwarth.Start.Opening;
using Tarrowind.GameCore.Services.Ads;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>The real game, from its opening picture through battles and city.</summary>
public sealed class ScenesTests : IDisposable
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly DataFolder player = DataFolder.Temporary();
    private readonly TestServer server = new();
    private HeadlessHost host;

    public ScenesTests() => host = server.NewHost(library, player);

    /// <summary>
    /// Throws unless one battle scene is on the stage, so values needed after closing or leaving a
    /// battle must be read before.
    /// </summary>
    private BattleSession Battle => host.Stage.Root.All<BattleScene>().Single().Battle;

    private WorldManagers World => host.Managers();

    [Fact]
    public void The_first_launch_leads_into_battle_and_every_later_one_into_the_city()
    {
        Enter();
        Assert.Equal(0, Battle.Save.Level);
        Win();
        // The bonus of such an early wave is a gift, so both parts must reach the player although
        // he closed the game without taking them.
        var reward = Battle.State.battleReward.money + Battle.State.battleReward.bonusMoney;
        // Closes the game while the reward is shown.
        host.Close();
        host = server.NewHost(library, player);
        host.Show(new Game(server.Address));
        host.Run(1);
        // Restarts at the opening picture.
        StartAgain();

        Assert.Equal((1, reward), (World.Battles.Level, World.Shopping.State.Money));
        ToBattle();
        // Restarts in the middle of the battle.
        StartAgain();

        // The battle cut off by the restart was not won, so the level stays at 1.
        Assert.Equal((1, 5), (World.Battles.Level, World.Lives.State.Hearts));
        ToBattle();
        Assert.Equal((1, 1), (Battle.Save.Level, Battle.Save.CastleWave));
    }

    [Fact]
    public void A_player_in_haste_comes_in_as_soon_as_the_game_has_started()
    {
        host.Show(new Game(server.Address));
        // Taps twice without running the host in between. The wish has to be kept until the game
        // has started, and must open one battle, not two.
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.Run(3);

        Assert.Single(host.Stage.Root.All<BattleScene>());
        Assert.Empty(host.Stage.Root.All<OpeningScene>());
        Assert.Equal("TUTOR_MAIN_00", host.Stage.Root.All<AlertTutorialPanel>().Single().Step.LocalizationKey);
    }

    [Fact]
    public void After_enough_waves_the_next_castle_is_announced_and_the_map_leads_there()
    {
        host.Show(Scenes.Battle(wave: 20, seed: 1));
        host.Run(1);
        Win();
        Tap(Texts.BattleRewardContinue);
        host.Run(1);
        Tap(Texts.BattleRewardWatchAd);
        // Runs for the length of the sample ad, after which its reward can be taken.
        host.Run(SampleAd.Seconds);
        Tap(Texts.KrgcUiAdTake);
        host.Run(1);
        Tap(Texts.BattleRewardTake);
        host.Run(5);

        // Winning wave 20 completes the castle but does not move the player on: the castle stays 1
        // until he leaves through the map, and then the next battle starts at castle 2, wave 0.
        Assert.Equal((20, 1, 20), (World.Battles.Level, World.Battles.Castle, World.Battles.CastleWave));
        var city = host.Stage.Root.All<CityView>().Single();
        Assert.Contains(city.All<Label>(), static label => label.Text == Texts.AnnounceItemReady8);
        Tap(Texts.AnnounceClose);
        // Closes the offer that opens after the announcement.
        city.Screens.Offer.Hide();
        host.Run(0.5f);
        host.Tap(city.MapButton);
        host.Run(1);
        Tap(Texts.MapBeatOff);
        host.Stage.Root.All<CitySceneController>().Single().StartBattle(new BattleSceneLoadParameters());
        host.Run(3);
        Assert.Equal((2, 0), (Battle.Save.Castle, Battle.Save.CastleWave));
    }

    [Fact]
    public void An_old_castle_keeps_its_last_wave_through_victory_defeat_and_restart()
    {
        Enter();
        // The waves of the castles add up to the level, 20 + 4 + 0 = 24, while the player still
        // stands at the first castle.
        World.Battles.CastleWaves = new() { [1] = 20, [2] = 4, [3] = 0 };
        World.Battles.Level = 24;
        StartAgain();

        FightAgain();
        Win();
        StartAgain();
        // Beating the last wave of an old castle once more neither raises the level nor earns an
        // announcement.
        Assert.Equal((24, 0), (World.Battles.Level, World.Announcements.Earned.Length));

        FightAgain();
        Filter walls = Battle.World.Filter<Wall>();
        // One fallen wall is enough to lose the battle.
        Battle.World.Get<Health>(walls.First).currentAmount = 0;
        host.Run(4);
        StartAgain();
        Assert.Equal(24, World.Battles.Level);

        var reports = File.ReadLines(Path.Combine(player.Path, "reports", "profile.jsonl")).Select(JSONNode.Parse);
        // A report names its wave in the key of a parameter, such as `wave_20`. The last two keys
        // belong to the victory and the defeat above; anything reported earlier is left aside.
        string[] ended =
        [
            .. reports.Where(static line => line["name"].Text == "completed_wave")
                .SelectMany(static line => line["parameters"].Names).Where(static name => name.StartsWith("wave_")),
        ];
        Assert.Equal(["wave_20", "wave_20"], ended[^2..]);

        // Expects the city on the stage and ends in battle. The plate there and the battle itself
        // must both still speak of wave 20.
        void FightAgain()
        {
            Assert.Contains(host.Stage.Root.All<Plate>(), static plate => plate.Amount == "20");
            host.Stage.Root.All<CitySceneController>().Single().StartBattle(new BattleSceneLoadParameters());
            host.Run(3);
            Assert.Equal(20, Battle.WaveInCastle);
        }
    }

    [Fact]
    public void A_bonus_code_that_is_answered_during_a_battle_leads_to_the_castle_of_its_wave()
    {
        Enter();
        // Comes while the first battle is running, and leads out of it into the city, where the
        // next battle is started with a booster.
        World.Battles.ReplaceWave(5, World.Config);
        host.Run(3);
        World.Battles.BoosterSuperDamageAmount = 1;
        host.Stage.Root.All<CitySceneController>().Single()
            .StartBattle(new BattleSceneLoadParameters { PermanentBoosters = { BoosterType.SuperDamage } });
        host.Run(3);
        Assert.Equal(0, World.Battles.BoosterSuperDamageAmount);
        // The code now changes the wave under a running battle, so the victory that follows must
        // not be counted on top of it.
        World.Battles.ReplaceWave(25, World.Config);
        Win();

        // The booster used in the battle is returned, and no heart is lost.
        Assert.Equal((1, 5), (World.Battles.BoosterSuperDamageAmount, World.Lives.State.Hearts));
        // The level counts the waves already won, so wave 25 means level 24. The first castle
        // takes 20 of them, which makes it the fifth wave of castle 2.
        Assert.Equal((24, 2), (World.Battles.Level, World.Battles.Castle));
        Assert.Contains(host.Stage.Root.All<Plate>(), static plate => plate.Amount == "5");
        host.Stage.Root.All<CitySceneController>().Single().StartBattle(new BattleSceneLoadParameters());
        host.Run(3);
        Assert.Equal(5, Battle.WaveInCastle);
    }

    [Fact]
    public void Without_a_heart_nobody_fights_but_everybody_hears_when_he_can()
    {
        host.Show(Scenes.City(wave: 3, seed: 1));
        host.Run(1);
        // Five hearts are the full number, so five losses leave none.
        for (var i = 0; i < 5; i++)
            World.Lives.Decrement();
        ToBattle();

        Assert.Single(host.Stage.Root.All<CitySceneController>());
        Assert.Equal(ScreenType.NoLives, host.Stage.Root.All<Screen>().Single().Type);

        // Waiting out the cooldown that the game itself reports brings back a heart, and one is
        // enough to fight.
        host.Pause(World.Lives.State.HeartsCooldown);
        ToBattle();
        Assert.Single(host.Stage.Root.All<BattleScene>());
    }

    [Fact]
    public void Whoever_comes_back_to_the_city_for_the_third_time_is_asked_how_he_likes_the_game()
    {
        Enter();
        Win();
        host.Pause(1200);
        StartAgain();
        // Twenty seconds in the city bring no question in this session, though the same time does
        // in the next one.
        host.Run(20);
        Assert.Empty(host.Stage.Root.All<Stars>());

        StartAgain();
        // After 15 seconds the question must still be absent, and 5 more must bring it, which
        // bounds its delay from both sides.
        host.Run(15);
        Assert.Empty(host.Stage.Root.All<Stars>());
        host.Run(5);
        Assert.Single(host.Stage.Root.All<Stars>());
    }

    [Theory]
    [InlineData("opening")]
    [InlineData("city")]
    [InlineData("battle")]
    public void Frames_in_which_nothing_changes_leave_nothing_to_the_garbage_collector(string scene)
    {
        host.Show(Scenes.All(new Switches([], "wave", "seed")).Find(scene)());
        // Lets loading and first animations settle, so that the frame measured next is one in
        // which nothing changes.
        host.Run(3);

        Assert.Equal(0, Heap.LeftBy(host.NextFrame));
    }

    public void Dispose() => server.Dispose();

    /// <summary>Restarts the game an hour later, so that a new session begins.</summary>
    private void StartAgain()
    {
        host.Close();
        server.Clock.Advance(TimeSpan.FromHours(1));
        host = server.NewHost(library, player);
        Enter();
        // Restarting is expected to end in the city. On a player's very first launch the same
        // steps would end in a battle.
        Assert.Single(host.Stage.Root.All<CitySceneController>());
    }

    /// <summary>
    /// Needs a host that shows no game yet. It ends in battle on the first launch and in the city
    /// on later ones, because the button of the opening picture leads to either.
    /// </summary>
    private void Enter()
    {
        host.Show(new Game(server.Address));
        host.Run(1);
        ToBattle();
        host.SkipLessons();
    }

    /// <summary>Taps the battle button, which the opening picture and the city both have.</summary>
    private void ToBattle()
    {
        host.Run(0.5f);
        host.GoToBattle();
        host.Run(3);
    }

    /// <summary>
    /// Strikes down the enemies present at this moment, then gives the game six seconds to notice
    /// the victory and show the reward.
    /// </summary>
    private void Win()
    {
        foreach (var enemy in (Filter)Battle.World.Filter<Enemy>())
            Battle.World.Get<Health>(enemy).currentAmount = 0;
        host.Run(6);
    }

    private void Tap(Phrase words)
    {
        host.Tap(words);
        host.Run(0.5f);
    }
}
