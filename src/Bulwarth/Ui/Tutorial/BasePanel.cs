namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>
/// An anchor of the tutorial's script: one situation of a scene, and what the player can be asked to do in it. It is checked in
/// every frame in which a step waits for it, so that a situation that arose behind a screen or during another lesson is not lost.
/// </summary>
public sealed record BasePanel
{
    private readonly Func<bool> holds;
    private readonly Func<TargetFingerPointTutorial?>? focus;

    /// <summary>A situation without a place on the screen.</summary>
    public BasePanel(string name, Func<bool> holds) => (Name, this.holds) = (name, holds);

    /// <summary>A situation that lasts as long as its subject is found.</summary>
    public BasePanel(string name, Func<TargetFingerPointTutorial?> focus) : this(name, () => focus() != null) =>
        this.focus = focus;

    /// <summary>The name that the script uses.</summary>
    public string Name { get; }

    public bool Holds => holds();

    /// <summary>Whether a screen covers the place of the situation. The step then waits until the player has closed it.</summary>
    public Func<bool>? IsBehindScreen { get; init; }

    /// <summary>What stays lit while the steward speaks of it.</summary>
    public TargetFingerPointTutorial? Focus => focus?.Invoke();

    /// <summary>Actions by the names that the script uses.</summary>
    public Dictionary<string, PanelAction> Actions { get; init; } = [];
}

/// <summary>Something the finger points at. After the tap, the tutorial does it.</summary>
/// <param name="Find">Where the finger points; null while that is absent, covered or too expensive.</param>
/// <param name="Run">Receives the owner of that place.</param>
public sealed record PanelAction(Func<TargetFingerPointTutorial?> Find, Action<SceneObject> Run)
{
    /// <summary>Whether the player has already done it unasked. The step is then skipped.</summary>
    public Func<bool>? IsDone { get; init; }
}
