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
        told.Clear();
    }

    [Fact]
    public void Scenes_change_one_after_another_and_nobody_sees_it()
    {
        loader.Sequence
            .UnloadScene(SceneType.City)
            .LoadScene(new BattleSceneLoadParameters())
            .SetSuccessHandler(() => told.Add("done"))
            .Start();
        host.Run(2);

        Assert.Equal(["City ends", "City is gone", "Battle opens unseen", "Battle is there", "done"], told);
        Assert.Empty(loader.All<Curtain>());
    }

    [Fact]
    public void The_curtain_stays_down_until_the_scene_has_its_pictures()
    {
        loader.Sequence.UnloadScene(SceneType.City).LoadScene(new BattleSceneLoadParameters()).Start();
        host.RunWithoutPictures(2);
        Assert.Equal(1, loader.All<Curtain>().Single().Alpha);

        host.Run(1);
        Assert.Empty(loader.All<Curtain>());
    }

    [Fact]
    public void The_first_scene_that_is_there_already_ends_a_sequence()
    {
        loader.Sequence
            .UnloadScene(SceneType.Battle)
            .LoadScene(new CitySceneLoadParameters(false))
            .LoadScene(new BattleSceneLoadParameters())
            .SetSuccessHandler(() => told.Add("done"))
            .SetFailHandler((code, message) => told.Add($"failed with {code}{message}"))
            .Start();
        host.Run(2);

        Assert.Equal(["Battle is gone", "failed with -1"], told);
        Assert.Empty(loader.All<Curtain>());
    }

    [Fact]
    public void Who_asks_twice_in_haste_gets_one_scene()
    {
        loader.Sequence.UnloadScene(SceneType.City).LoadScene(new BattleSceneLoadParameters()).Start();
        host.Run(0.1f);
        loader.Sequence.UnloadScene(SceneType.City).LoadScene(new BattleSceneLoadParameters()).Start();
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

        game.Sequence.UnloadScene(SceneType.City).LoadScene(new BattleSceneLoadParameters())
            .SetFailHandler((_, message) => told.Add(message!)).Start();
        host.Run(3);

        Assert.Contains("No field", told);
        Assert.IsType<TestScene>(game.All<SceneController>().Single());
        Assert.Empty(game.All<Curtain>());
    }

    [Fact]
    public void All_scenes_but_the_named_ones_end_one_after_another()
    {
        loader.LoadScene(new BattleSceneLoadParameters());
        loader.LoadScene(new LoadingSceneLoadParameters(static () => { }));
        told.Clear();

        loader.UnloadAllScenesExcept(() => told.Add("done"), SceneType.Battle);
        host.Run(1);

        Assert.Equal(["City ends", "Loading ends", "done"], told);

        loader.UnloadAllScenesExcept(null, filter: null);
        host.Run(1);

        Assert.Equal("Battle ends", told[^1]);
    }

    private sealed class BrokenScene : SceneController
    {
        public override void ActivateScene() => throw new InvalidOperationException("No field");
    }

    private sealed class TestScene(SceneType type, List<string> told) : SceneController
    {
        public SceneType Type => type;

        public override void ActivateScene() =>
            told.Add($"{type} opens {(Parent!.All<Curtain>().Any(curtain => curtain.Alpha == 1) ? "unseen" : "in view")}");

        protected override void OnDestroyed() => told.Add($"{type} ends");
    }
}
