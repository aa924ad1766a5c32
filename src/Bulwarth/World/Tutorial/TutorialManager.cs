namespace Tarrowind.Bulwarth.World.Tutorial;

/// <summary>Keeps track of the player's progress in the tutorials, and saves it.</summary>
public sealed class TutorialManager(
    TutorialConfig tutorialConfig, IBattleSaveState battleSaveState, AnalyticsManager analytics, ISaveProvider saves) : ISaveable
{
    public const string MainTutorialId = "cf032df3d170a48c68db4f44b1c65130";

    private const string SaveKey = "tutorial", IdKey = "tutorial_id", StepKey = "step_id", CompletedKey = "is_complete";

    public TutorialState State { get; } = new();

    /// <summary>The tutorial that leads through the first castle; null if the script has none.</summary>
    public TutorialInfo? Main { get; private set; }

    /// <inheritdoc cref="IBattleSaveState.Wave"/>
    public int Wave => battleSaveState.Wave;

    public void Initialize()
    {
        saves.AddSaveable(this);
        var saved = saves.GetSaveDataByKey(SaveKey)?.Data ?? JSONNode.Array();

        // A player who has won waves without any lesson needs none.
        var isVeteran = saved.Count == 0 && battleSaveState.Level > 0;
        foreach (var tutorial in tutorialConfig.Tutorials)
        {
            var entry = saved.FirstOrDefault(entry => entry[IdKey].Text == tutorial.EntityId) ?? JSONNode.Object();
            var step = Math.Clamp(entry[StepKey].AsInt(), 0, tutorial.Steps.Count);
            State.Tutorials.Add(new TutorialInfo(tutorial, step, isVeteran || entry[CompletedKey].AsBool()));
        }

        Main = State.Tutorials.Find(static tutorial => tutorial.TutorialData.EntityId == MainTutorialId);
    }

    /// <summary>
    /// The current step of the main tutorial, or <see cref="LessonStep.None"/>. Buildings and errands unlock at certain steps.
    /// </summary>
    public LessonStep CurrentStepInMain() => Main is { IsActive: true } ? (LessonStep)Main.CurrentStepId : LessonStep.None;

    /// <summary>In the first battles the commandant can't move until the tutorial has introduced him.</summary>
    public bool IsCommandantMovePermitted() => battleSaveState.Level > 2 || CurrentStepInMain() > LessonStep.Commandant;

    /// <summary>How many of these tutorials are not completed.</summary>
    public int CheckCountYellowRedSectorTutorialStep(string[] entityIds)
    {
        var count = 0;
        foreach (var tutorial in State.Tutorials)
            if (!tutorial.Completed && Array.IndexOf(entityIds, tutorial.TutorialData.EntityId) >= 0)
                count++;
        return count;
    }

    /// <summary>Call when the player has done what the tutorial's current step asks for.</summary>
    public void CompleteStep(TutorialInfo tutorial)
    {
        if (tutorial.GetLastStep() is not { } step)
            return;

        tutorial.IncreaseStep();
        analytics.TutorialStepCompleted(step.LocalizationKey);
        if (!step.SaveStep && !tutorial.Completed)
            return;

        tutorial.Commit();
        saves.Save(SavePriority.Default);
    }

    /// <summary>
    /// Skips steps that are too late to be shown. Otherwise the buildings that wait for them would stay closed.
    /// </summary>
    /// <param name="place">
    /// The scene that the player has entered. A step for the city is too late once the battle of its last wave has begun.
    /// </param>
    public void SkipMissedSteps(LessonPlace place)
    {
        foreach (var tutorial in State.Tutorials)
            while (tutorial.GetLastStep() is { } step && IsMissed(step))
                tutorial.IncreaseStep();

        bool IsMissed(TutorialStep step) =>
            step.LastWave < Wave || step.LastWave == Wave && place == LessonPlace.Battle && step.Place == LessonPlace.City;
    }

    /// <summary>Keeps the progress made in a battle. Call when it's won, so that its lessons aren't repeated.</summary>
    public void Save()
    {
        foreach (var tutorial in State.GetActiveTutorials())
            tutorial.Commit();
    }

    /// <summary>Returns to the saved steps. Call after every battle, so that the lessons of a lost one are repeated.</summary>
    public void Reset()
    {
        foreach (var tutorial in State.GetActiveTutorials())
            tutorial.RollBack();
    }

    public SaveData ToSaveData() => new(SaveKey, JSONNode.Array(State.Tutorials.Select(static tutorial =>
    {
        var entry = JSONNode.Object();
        entry[IdKey] = tutorial.TutorialData.EntityId;
        entry[StepKey] = tutorial.SavedStepId;
        entry[CompletedKey] = tutorial.Completed;
        return entry;
    })));
}
