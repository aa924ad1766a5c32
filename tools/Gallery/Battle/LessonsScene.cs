/*
 * Plays the opening of the tutorial by clicking whatever it points at. Each Follow clicks the
 * newest match and then waits in NextStep until the tutorial shows something again.
 */
using Tarrowind.Bulwarth.Tutorial;

namespace Tarrowind.Gallery.Battle;

/// <summary>The first steps of the tutorial in a real battle: the steward speaks, points, and offers a choice.</summary>
public sealed class LessonsScene : GalleryScene
{
    public LessonsScene()
    {
        var world = new WorldManagers(ConfigurationFiles.LoadBuiltIn(), lessons: TutorialConfig.LoadBuiltIn());
        ShowGame(new BattleScene(new BattleSession(world)));

        Await("the welcome", NextStep);
        Await("the finger", () => Follow<AlertTutorialPanel>());
        Await("the archer", () => Follow<Finger>());
        Await("a choice", () => Follow<Finger>());
        Check("both towers are offered", () => All<Finger>().Count() == 2);
    }

    private Task Follow<T>() where T : SceneObject
    {
        Click(All<T>().Last());
        return NextStep();
    }

    private async Task NextStep()
    {
        // Waits before it looks, and once more after something is shown, because a tap within
        // TapDelay might come too early to count.
        do
            await Stage.DelayReal(TutorialPanel.TapDelay);
        while (All<TutorialController>().Single().Shown == null);
        await Stage.DelayReal(TutorialPanel.TapDelay);
    }
}
