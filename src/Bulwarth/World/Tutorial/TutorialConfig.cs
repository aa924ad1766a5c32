namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>
/// The script of all lessons. If several are due at once, the first in the list is shown, unless its step
/// <see cref="TutorialStep.Yields"/>.
/// </summary>
public sealed record TutorialConfig(IReadOnlyList<TutorialData> Tutorials)
{
    public const string File = "tutorial.json";

    public static TutorialConfig LoadBuiltIn() => Parse(ConfigurationFiles.BuiltIn(File));

    /// <exception cref="ConfigurationException">
    /// Lists all errors in the text itself. Names of panels and actions are only checked when a scene opens.
    /// </exception>
    public static TutorialConfig Parse(string text)
    {
        List<string> faults = [];
        var script = new TutorialConfig(ConfigNode.Parse(File, text, faults)["tutorials"].Array(TutorialData.Read));
        foreach (var tutorial in script.Tutorials)
        {
            if (!ReferenceEquals(script.GetById(tutorial.EntityId), tutorial))
                faults.Add($"{File}: {tutorial.TutorialName} repeats the id {tutorial.EntityId}");
            foreach (var (order, step) in tutorial.Steps.Index().Where(static entry => entry.Item.OrderId != entry.Index))
                faults.Add($"{File}: {tutorial.TutorialName}, step {order} has the order {step.OrderId}");
        }

        return faults.Count == 0 ? script : throw new ConfigurationException(faults);
    }

    public TutorialData? GetById(string? entityId) => Tutorials.FirstOrDefault(tutorial => tutorial.EntityId == entityId);
}

/// <summary>A single lesson, or the chain of lessons that leads through the first castle.</summary>
/// <param name="EntityId">Identifies the tutorial in the save.</param>
/// <param name="TutorialName">For authors: players never see it.</param>
/// <param name="IsOn">A tutorial that is switched off never runs.</param>
public sealed record TutorialData(string EntityId, string TutorialName, bool IsOn, IReadOnlyList<TutorialStep> Steps)
{
    public static TutorialData Read(ConfigNode node) =>
        new(node["id"].Text(), node["name"].Text(), node["on"].Bool(true), node["steps"].Array(TutorialStep.Read));
}
