namespace Tarrowind.Bulwarth.Battle.View.Hud;

/// <summary>Where only boosters can help, they call for the player in turns.</summary>
public sealed class TutorialBoosterViewSystem(BattleWorld world, IReadOnlyList<BoosterButtonView> buttons) : ISystem
{
    private const float Interval = 1;

    /// <summary>Whoever has not listened by then does not want to.</summary>
    private const int Most = 8;

    private readonly Filter lessons = world.Filter<TutorialBooster>().With<PerformsAction>();
    private int calls;

    public void Run()
    {
        foreach (var lesson in lessons)
        {
            if (calls >= Most || !world.HasFinishedAction(lesson))
                continue;
            buttons[calls++ % buttons.Count].Call();
            world.StartAction(lesson, Interval);
        }
    }
}
