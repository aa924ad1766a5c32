namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>Shows the steps of the tutorials in front of a scene, one at a time, as their situations arise.</summary>
/// <param name="scene">
/// The scene that the steps are about. No step appears while something else covers it, such as the curtain or an alert.
/// </param>
/// <param name="place">Selects the scene's steps in the script, to check that they name known anchors, actions and texts.</param>
/// <param name="panels">All anchors of the scene.</param>
/// <param name="isOpen">Returns false while no lesson may be shown in the scene.</param>
public sealed class TutorialController(
    TutorialManager manager, SceneObject scene, LessonPlace place, IEnumerable<BasePanel> panels, Func<bool> isOpen)
    : Widget, ILateUpdate
{
    private readonly Dictionary<string, BasePanel> anchors = panels.ToDictionary(static panel => panel.Name);

    /// <summary>How many seconds the situation of each tutorial's current step has lasted.</summary>
    private readonly float[] lasted = new float[manager.State.Tutorials.Count];

    /// <summary>The tutorial whose step is shown, or was shown last.</summary>
    private TutorialInfo? latest;

    private float sinceLatest;

    /// <summary>Raised with true when a step appears, and with false when it disappears.</summary>
    public event Action<bool>? OnPaused;

    public IReadOnlyDictionary<string, BasePanel> Panels => anchors;

    /// <summary>Seconds to play between a tutorial's step and a side lesson from another tutorial.</summary>
    public float RestSeconds { get; init; }

    /// <summary>The overlay that is up, if any.</summary>
    public TutorialPanel? Shown { get; private set; }

    /// <summary>Whether a step would be shown if the player closed the open screen.</summary>
    public bool WaitsBehindScreen { get; private set; }

    /// <summary>Runs late, so that a situation is caught in the frame in which it arises, before the player can tap.</summary>
    public void LateUpdate()
    {
        if (Shown != null && (latest!.Completed || IsBehindScreen(Shown.Step) || !IsPossible(Shown.Step)))
            DestroyStep();

        if (Shown == null && FindDue() is { } tutorial && !IsCovered())
            CreateStep(tutorial, tutorial.GetLastStep()!);
    }

    protected override void OnCreated()
    {
        Anchor = Anchor.Fill;
        foreach (var script in manager.State.Tutorials.Select(static tutorial => tutorial.TutorialData))
            foreach (var step in script.Steps.Where(step => step.Place == place))
                foreach (var unknown in UnknownNames(step))
                    Stage.Library.Problems.Add($"config/{TutorialConfig.File}",
                        $"{script.TutorialName}, step {step.OrderId}: there is no {unknown}");
    }

    private IEnumerable<string> UnknownNames(TutorialStep step)
    {
        if (!Stage.Library.Terms.Has(step.LocalizationKey))
            yield return $"text {step.LocalizationKey}";
        if (!anchors.TryGetValue(step.TargetCanvas, out var panel))
            yield return $"anchor {step.TargetCanvas} in the {place.ToString().ToLowerInvariant()}";
        else
            foreach (var action in step.TargetCompleteMethods.Except(panel.Actions.Keys))
                yield return $"action {action} on {panel.Name}";
    }

    private TutorialInfo? FindDue()
    {
        sinceLatest += Stage.Clock.Delta;
        WaitsBehindScreen = false;
        TutorialInfo? yielding = null;
        for (var i = 0; i < lasted.Length; i++)
        {
            var tutorial = manager.State.Tutorials[i];
            while (tutorial.GetLastStep() is { } passed && IsDone(passed))
                manager.CompleteStep(tutorial);

            if (tutorial.GetLastStep() is not { } step || !IsPossible(step))
            {
                lasted[i] = 0;
                continue;
            }

            lasted[i] += Stage.Clock.Delta;
            var isHidden = IsBehindScreen(step);
            WaitsBehindScreen |= isHidden;
            if (isHidden || lasted[i] < step.Delay || IsResting(tutorial))
                continue;

            if (!step.Yields)
                return tutorial;

            yielding ??= tutorial;
        }

        return yielding;
    }

    private bool IsCovered() => HitTest.At(Stage.Root, ToScreen(Size / 2))?.IsWithin(scene) == false;

    private bool IsResting(TutorialInfo tutorial) =>
        latest != null && tutorial != latest && tutorial != manager.Main && sinceLatest < RestSeconds;

    private BasePanel? PanelOf(TutorialStep step) =>
        manager.Wave >= step.FirstWave && isOpen() ? anchors.GetValueOrDefault(step.TargetCanvas) : null;

    private bool IsDone(TutorialStep step) => step.TargetCompleteMethods is [var name]
        && PanelOf(step)?.Actions.GetValueOrDefault(name)?.IsDone?.Invoke() == true;

    private bool IsBehindScreen(TutorialStep step) => PanelOf(step)?.IsBehindScreen?.Invoke() == true;

    private bool IsPossible(TutorialStep step)
    {
        if (PanelOf(step) is not { Holds: true } panel)
            return false;

        for (var i = 0; i < step.TargetCompleteMethods.Count; i++)
            if (panel.Actions.GetValueOrDefault(step.TargetCompleteMethods[i])?.Find() == null)
                return false;
        return true;
    }

    private void CreateStep(TutorialInfo tutorial, TutorialStep step)
    {
        var panel = anchors[step.TargetCanvas];
        PanelAction[] actions = [.. step.TargetCompleteMethods.Select(name => panel.Actions[name])];
        TargetFingerPointTutorial[] targets = [.. actions.Select(static action => action.Find()!.Value)];
        Shown = Add<TutorialPanel>(actions.Length == 0
            ? new AlertTutorialPanel(step, panel.Focus, () => StepCompleteEvent(tutorial, null))
            : new ScreenPointerTutorialPanel(step, targets, panel.Focus,
                chosen => StepCompleteEvent(tutorial, () => actions[chosen].Run(targets[chosen].Owner))));
        latest = tutorial;
        OnPaused?.Invoke(true);
    }

    private void StepCompleteEvent(TutorialInfo tutorial, Action? action)
    {
        sinceLatest = 0;
        Array.Clear(lasted);
        DestroyStep();
        try
        {
            // Must run before the step is completed: a lesson's gold is in the mine only during its step.
            action?.Invoke();
        }
        finally
        {
            // An action that fails must not keep the player in its step for ever.
            manager.CompleteStep(tutorial);
        }
    }

    private void DestroyStep()
    {
        Shown!.Leave();
        Shown = null;
        OnPaused?.Invoke(false);
    }
}
