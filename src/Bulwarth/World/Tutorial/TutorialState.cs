namespace Tarrowind.Bulwarth.World.Tutorial;

/// <summary>How far the player has come in each tutorial.</summary>
public sealed class TutorialState
{
    public List<TutorialInfo> Tutorials { get; } = [];

    public IEnumerable<TutorialInfo> GetActiveTutorials() => Tutorials.Where(static tutorial => tutorial.IsActive);
}

/// <summary>How far the player has come in one tutorial.</summary>
public sealed class TutorialInfo(TutorialData tutorialData, int step, bool completed)
{
    public TutorialData TutorialData => tutorialData;

    /// <summary>Stays true once the last step is done, even if the battle is then lost.</summary>
    public bool Completed { get; private set; } = completed || step >= tutorialData.Steps.Count;

    public int CurrentStepId { get; private set; } = step;

    /// <summary>Where the tutorial resumes after a restart or a lost battle.</summary>
    public int SavedStepId { get; private set; } = step;

    public bool IsActive => tutorialData.IsOn && !Completed;

    /// <summary>The current step; null if the tutorial is completed or switched off.</summary>
    public TutorialStep? GetLastStep() => IsActive ? tutorialData.Steps[CurrentStepId] : null;

    public void IncreaseStep() => Completed = ++CurrentStepId >= tutorialData.Steps.Count;

    public void Commit() => SavedStepId = CurrentStepId;

    public void RollBack() => CurrentStepId = SavedStepId;
}
