/*
 * Runs a SceneLoader in a headless host and checks the order of its steps, the curtain that covers
 * a change, and what follows a failure. The told list has two kinds of writers: a TestScene notes
 * when it opens and ends, and the subscriptions of the constructor note what the loader announces,
 * so the list shows how both interleave. Changes are asynchronous: a test starts one, often
 * through Change, and then lets the host run before it looks at the result.
 */
using R3;
using Tarrowind.Bulwarth.SceneManagment;

namespace Tarrowind.Bulwarth.Tests.Ui;

public class SceneLoaderTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private readonly List<string> told = [];
    private readonly SceneLoader loader;

    public SceneLoaderTests()
    {
        loader = host.Show(new SceneLoader(
            (_, parameters) => new TestScene(parameters.SceneType, told), new CitySceneLoadParameters(false)));
        loader.OnSceneLoaded.Subscribe(type => told.Add($"{type} is there"));
        loader.OnSceneUnloaded.Subscribe(type => told.Add($"{type} is gone"));
        // Drops whatever the opening of the first City recorded, so that tests compare only what
        // they cause themselves.
        told.Clear();
    }

    [Fact]
    public void Scenes_change_one_after_another_and_nobody_sees_it()
    {
        Assert.True(host.Await(Change(loader)).Succeeded);
        host.Run(1);

        Assert.Equal(["City ends", "City is gone", "Battle opens unseen", "Battle is there"], told);
        Assert.Empty(loader.All<Curtain>());
    }

    [Fact]
    public void The_curtain_stays_down_until_the_scene_has_its_pictures()
    {
        Change(loader).Forget();
        host.RunWithoutPictures(2);
        Assert.Equal(1, loader.All<Curtain>().Single().Alpha);

        host.Run(1);
        Assert.Empty(loader.All<Curtain>());
    }

    /// <summary>The mouse moves between clicks. If it rested, its first clicks on the new scene would be ignored.</summary>
    [Fact]
    public void Only_what_can_be_seen_takes_clicks_while_scenes_change()
    {
        // The alpha of the curtain is stored at the moment of the click, with 0 if no curtain is
        // left.
        var clicks = new List<(SceneType Scene, float Curtain)>();
        loader[SceneType.City].Add(Floor(SceneType.City));
        loader.OnSceneLoaded.Subscribe(type => loader[type].Add(Floor(type)));
        Change(loader).Forget();
        for (var i = 0; i < 60; i++)
            host.Tap(i % 2 * 20, 0);

        Assert.DoesNotContain(clicks, static click => click.Scene == SceneType.City);
        // The new scene takes clicks before the curtain has gone: the first one to arrive meets an
        // alpha between 0.3 and 0.5.
        Assert.InRange(clicks[0].Curtain, 0.3f, 0.5f);

        Canvas Floor(SceneType scene) => new()
        {
            Children =
            [
                new Clickable(() => clicks.Add((scene, loader.All<Curtain>().FirstOrDefault()?.Alpha ?? 0))) { Anchor = Anchor.Fill },
            ],
        };
    }

    [Fact]
    public void A_sequence_of_scene_changes_fails_at_the_first_scene_that_is_already_loaded()
    {
        var change = loader.Sequence
            .UnloadScene(SceneType.Battle)
            .LoadScene(new CitySceneLoadParameters(false))
            .LoadScene(new BattleSceneLoadParameters())
            .Start();

        Assert.Equal(Failure.Unknown, host.Await(change).Failure);
        host.Run(1);
        // Unloading Battle, which is not loaded, is no failure and is even announced. Loading City
        // fails because it is there already, so the last step never runs, and City stays, as "City
        // ends" is missing.
        Assert.Equal(["Battle is gone"], told);
        Assert.Empty(loader.All<Curtain>());
    }

    [Fact]
    public void Who_asks_twice_in_haste_gets_one_scene()
    {
        Change(loader).Forget();
        host.Run(0.1f);
        Change(loader).Forget();
        host.Run(2);

        Assert.Equal(SceneType.Battle, loader.All<TestScene>().Single().Type);
        Assert.Empty(loader.All<Curtain>());
    }

    [Fact]
    public void A_battle_that_throws_while_it_opens_leads_back_to_the_city()
    {
        var game = host.Show(new SceneLoader(
            (_, parameters) => parameters is BattleSceneLoadParameters ? new BrokenScene() : new TestScene(SceneType.City, told),
            new CitySceneLoadParameters(false), Scenes.Recover));

        // The exception thrown in BrokenScene reaches the caller as the message of the reply, not
        // as an exception. The way back to the city gets its time from the run that follows.
        Assert.Equal("No field", host.Await(Change(game)).Message);
        host.Run(3);

        Assert.IsType<TestScene>(game.All<SceneController>().Single());
        Assert.Empty(game.All<Curtain>());
    }

    [Fact]
    public void All_scenes_but_the_named_ones_end_one_after_another()
    {
        loader.LoadScene(new BattleSceneLoadParameters());
        loader.LoadScene(new LoadingSceneLoadParameters(static () => { }));
        told.Clear();

        host.Await(loader.UnloadAllScenesExcept(SceneType.Battle));

        // City, Battle and Loading were loaded side by side, and the two not named end in the
        // order of loading. No "is gone" appears, so this way of unloading does not raise
        // OnSceneUnloaded.
        Assert.Equal(["City ends", "Loading ends"], told);

        // With null no scene is spared, so Battle, kept by the call before, ends now.
        host.Await(loader.UnloadAllScenesExcept(null));

        Assert.Equal("Battle ends", told[^1]);
    }

    [Fact]
    public void One_scene_takes_the_place_of_another_and_tells_that_it_is_ready()
    {
        var change = loader.UnloadThenLoadScene(SceneType.City, new BattleSceneLoadParameters());
        // The call alone changes nothing; the old scene ends only once the host runs.
        Assert.Empty(told);

        Assert.True(host.Await(change).Succeeded);
        // Subscribed after the scene has opened, and still told: a late subscriber hears of the
        // activation too.
        loader[SceneType.Battle].OnSceneActivated.Subscribe(_ => told.Add("ready"));

        Assert.Equal(["City ends", "Battle opens in view", "Battle is there", "ready"], told);
    }

    private static Task<Reply<Null>> Change(SceneLoader scenes) =>
        scenes.Sequence.UnloadScene(SceneType.City).LoadScene(new BattleSceneLoadParameters()).Start();

    private sealed class BrokenScene : SceneController
    {
        protected override void ProcessSceneActivation() => throw new InvalidOperationException("No field");
    }

    private sealed class TestScene(SceneType type, List<string> told) : SceneController
    {
        public SceneType Type => type;

        /// <summary>
        /// Only a curtain with an alpha of exactly 1 counts as hiding the scene; a half-raised one
        /// gives "in view". The scene must have its parent before it is activated, or this line
        /// fails.
        /// </summary>
        protected override void ProcessSceneActivation() =>
            told.Add($"{type} opens {(Parent!.All<Curtain>().Any(curtain => curtain.Alpha == 1) ? "unseen" : "in view")}");

        protected override void OnDestroyed() => told.Add($"{type} ends");
    }
}
