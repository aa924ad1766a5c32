namespace Tarrowind.Bulwarth.Tutorial;

public enum LessonPlace
{
    Battle,
    City,
}

/// <summary>One thing that the steward says, and the situation in which he says it.</summary>
public sealed record TutorialStep
{
    /// <summary>Its place in its tutorial, from 0. Rules go by some of the main tutorial: <see cref="LessonStep"/>.</summary>
    public int OrderId { get; init; }

    /// <summary>The steward's text. It also names the step in the analytics.</summary>
    public required string LocalizationKey { get; init; }

    /// <summary>The scene that has its panel.</summary>
    public LessonPlace Place { get; init; }

    /// <summary>The name of the panel that stands for the situation.</summary>
    public required string TargetCanvas { get; init; }

    /// <summary>Actions of that panel, each with a finger. Without any, the steward only speaks.</summary>
    public IReadOnlyList<string> TargetCompleteMethods { get; init; } = [];

    /// <summary>False: the step comes again after a restart or a lost battle, unless a later one was saved.</summary>
    public bool SaveStep { get; init; } = true;

    public int FirstWave { get; init; } = 1;

    /// <summary>A step whose situation has not come by this wave is left out, so that it cannot hold up those after it.</summary>
    public int LastWave { get; init; } = int.MaxValue;

    /// <summary>Seconds for which the situation must have lasted.</summary>
    public float Delay { get; init; }

    /// <summary>It leads out of the scene, so all other lessons that are due come first.</summary>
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
