namespace Tarrowind.Bulwarth.Tutorial;

public enum LessonPlace
{
    Battle,
    City,
}

/// <summary>One thing that the steward says, and the situation in which he says it.</summary>
public sealed record TutorialStep
{
    /// <summary>Index in the tutorial. Game rules depend on some steps of the main one: <see cref="LessonStep"/>.</summary>
    public int OrderId { get; init; }

    /// <summary>Key of the steward's text. Analytics identify the step by that text.</summary>
    public required string LocalizationKey { get; init; }

    /// <summary>The scene in which the step is shown.</summary>
    public LessonPlace Place { get; init; }

    /// <summary>Name of the tutorial panel that recognises the situation.</summary>
    public required string TargetCanvas { get; init; }

    /// <summary>The panel's actions that fingers point at. If there are none, the steward only speaks.</summary>
    public IReadOnlyList<string> TargetCompleteMethods { get; init; } = [];

    /// <summary>If false, a restart or a lost battle may repeat the step.</summary>
    public bool SaveStep { get; init; } = true;

    public int FirstWave { get; init; } = 1;

    /// <summary>The step is skipped after this wave, so that it can't hold up later ones if its situation never comes.</summary>
    public int LastWave { get; init; } = int.MaxValue;

    /// <summary>Seconds that the situation must last before the step is shown.</summary>
    public float Delay { get; init; }

    /// <summary>Whether other due lessons come first, because this step leads out of the scene.</summary>
    public bool Yields { get; init; }

    public static TutorialStep Read(ConfigNode node) => new()
    {
        OrderId = node["order"].Int(),
        LocalizationKey = node["key"].Text(),
        Place = node["city"].Bool(false) ? LessonPlace.City : LessonPlace.Battle,
        TargetCanvas = node["anchor"].Text(),
        TargetCompleteMethods = node["actions"].Array(static action => action.Text(), []),
        SaveStep = node["save"].Bool(true),
        FirstWave = node["from"].Int(1),
        LastWave = node["until"].Int(int.MaxValue),
        Delay = node["delay"].Float(0),
        Yields = node["yields"].Bool(false),
    };
}
