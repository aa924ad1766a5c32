namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>
/// An anchor of the tutorial's script: one situation of a scene, and what the player can be asked to do in it. A panel is asked
/// in every frame in which a step waits for it, so a situation that arose behind a screen or during another lesson is not lost.
/// </summary>
public sealed record BasePanel
{
    private readonly Func<bool> holds;
    private readonly Func<TargetFingerPointTutorial?>? focus;

    /// <summary>A situation without a place.</summary>
    public BasePanel(string name, Func<bool> holds) => (Name, this.holds) = (name, holds);

    /// <summary>A situation that lasts as long as its subject is found.</summary>
    public BasePanel(string name, Func<TargetFingerPointTutorial?> focus) : this(name, () => focus() != null) =>
        this.focus = focus;

    /// <summary>As the script calls it.</summary>
    public string Name { get; }

    public bool Holds => holds();

    /// <summary>A screen lies over the place of the situation, and a step waits until the player has closed it.</summary>
    public Func<bool>? IsBehindScreen { get; init; }

    /// <summary>What stays lit while the steward speaks of it.</summary>
    public TargetFingerPointTutorial? Focus => focus?.Invoke();

    /// <summary>By the names that the script gives them.</summary>
    public Dictionary<string, PanelAction> Actions { get; init; } = [];
}

/// <summary>Something that the finger asks for, and that the lesson then does for the player.</summary>
/// <param name="Find">Where the finger stands; null while the thing is absent, covered or too dear.</param>
/// <param name="Run">Is handed the owner of that place.</param>
public sealed record PanelAction(Func<TargetFingerPointTutorial?> Find, Action<SceneObject> Run)
{
    /// <summary>The player has done it unasked: its step passes without a word.</summary>
    public Func<bool>? IsDone { get; init; }
}
