namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>
/// An anchor of the tutorial's script: one situation of a scene, and what the player can be asked to do in it. Steps that wait
/// for the situation check it every frame.
/// </summary>
public sealed record BasePanel
{
    private readonly Func<bool> holds;
    private readonly Func<TargetFingerPointTutorial?>? focus;

    /// <summary>A situation without a place on the screen.</summary>
    public BasePanel(string name, Func<bool> holds)
    {
        Name = name;
        this.holds = holds;
    }

    /// <summary>A situation that lasts as long as its subject is found.</summary>
    public BasePanel(string name, Func<TargetFingerPointTutorial?> focus) : this(name, () => focus() != null) =>
        this.focus = focus;

    /// <summary>The name that the script uses.</summary>
    public string Name { get; }

    public bool Holds => holds();

    /// <summary>Whether an open screen covers what the step is about. The step then waits until the player closes it.</summary>
    public Func<bool>? IsBehindScreen { get; init; }

    /// <summary>What the steward speaks about. It stays lit while the rest of the screen is dark.</summary>
    public TargetFingerPointTutorial? Focus => focus?.Invoke();

    /// <summary>Actions by the names that the script uses.</summary>
    public Dictionary<string, PanelAction> Actions { get; init; } = [];
}

/// <summary>Something that the finger asks the player to tap. After the tap, the tutorial performs the action.</summary>
/// <param name="Find">Where the finger points; null while that is absent, covered or too expensive.</param>
/// <param name="Run">Performs the action. Receives the object that the finger pointed at.</param>
public sealed record PanelAction(Func<TargetFingerPointTutorial?> Find, Action<SceneObject> Run)
{
    /// <summary>Whether the player has already done what the finger would ask for. The tutorial then skips the step.</summary>
    public Func<bool>? IsDone { get; init; }
}
