namespace Tarrowind.Bulwarth.World.Tutorial;

/// <summary>Knows how far the player has been led through the game, and keeps it in the save.</summary>
public sealed class TutorialManager(
    TutorialConfig tutorialConfig, IBattleSaveState battleSaveState, AnalyticsManager analytics, ISaveProvider saves) : ISaveable
{
    public const string MainTutorialId = "cf032df3d170a48c68db4f44b1c65130";

    private const string SaveKey = "tutorial", IdKey = "tutorial_id", StepKey = "step_id", CompletedKey = "is_complete";

    public TutorialState State { get; } = new();

    /// <summary>The one that leads through the first castle, if the script has it.</summary>
    public TutorialInfo? Main { get; private set; }

    /// <summary>The wave that is played, or in the city the coming one.</summary>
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
    /// Buildings and errands open at certain steps of the main tutorial, so a player whom it does not lead is past them all.
    /// </summary>
    public LessonStep CurrentStepInMain() => Main is { IsActive: true } ? (LessonStep)Main.CurrentStepId : LessonStep.None;

    /// <summary>In the first battles the commandant waits until he is explained.</summary>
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

    /// <summary>The player has done what the tutorial's current step asks for.</summary>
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

    /// <summary>Leaves out the steps whose time is over. Otherwise the rules would keep a building closed for them.</summary>
    /// <param name="place">Where the player has arrived. In the battle of a step's last wave it is too late for the city.</param>
    public void SkipMissedSteps(LessonPlace place)
    {
        foreach (var tutorial in State.Tutorials)
            while (tutorial.GetLastStep() is { } step && IsMissed(step))
                tutorial.IncreaseStep();

        bool IsMissed(TutorialStep step) =>
            step.LastWave < Wave || step.LastWave == Wave && place == LessonPlace.Battle && step.Place == LessonPlace.City;
    }

    /// <summary>A battle is won: what it taught is not taught again.</summary>
    public void Save()
    {
        foreach (var tutorial in State.GetActiveTutorials())
            tutorial.Commit();
    }

    /// <summary>A battle is over: unless it was won, its lessons come again.</summary>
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
