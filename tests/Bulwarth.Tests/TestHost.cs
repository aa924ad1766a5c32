using Tarrowind.Bulwarth.SceneManagment;

namespace Tarrowind.Bulwarth.Tests;

internal static class TestHost
{
    /// <summary>Shows the game and plays until its start-up is over, including the time-outs of silent servers.</summary>
    public static void Play(this HeadlessHost host, Game game)
    {
        var controller = host.Show(game).Get<AppController>()!;
        for (var frame = 0; frame < 60 * 60 && !controller.IsInitialized; frame++)
            host.NextFrame();
        Assert.True(controller.IsInitialized, "The game has not started within a minute.");
    }

    public static WorldManagers Managers(this HeadlessHost host) => host.Stage.Root.All<WorldSceneController>().Single().Managers;

    /// <summary>Completes the tutorial's lessons, so that they don't interrupt a test about something else.</summary>
    public static void SkipLessons(this HeadlessHost host, params string[] except)
    {
        foreach (var tutorial in host.Managers().Tutorial.State.Tutorials)
            while (tutorial.IsActive && !except.Contains(tutorial.TutorialData.TutorialName))
                tutorial.IncreaseStep();
        host.Run(0.3f);
    }

    /// <summary>Taps the battle button of the opening picture or the city, and dismisses the reminder to buy upgrades.</summary>
    public static void GoToBattle(this HeadlessHost host)
    {
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        if (host.Stage.Root.All<Screen>().All(static screen => screen.Type != ScreenType.AlertBeforeIntoBattle))
            return;
        host.Run(0.3f);
        host.Tap(Texts.PromptYes);
    }

    /// <summary>Replaces the battle with the city, without deciding the battle.</summary>
    public static void ReturnToCity(this HeadlessHost host)
    {
        host.Await(host.Stage.Root.All<SceneLoader>().Single().Sequence
            .UnloadScene(SceneType.Battle).LoadScene(new CitySceneLoadParameters(IsAfterVictory: false)).Start());
        host.Run(1);
    }
}
