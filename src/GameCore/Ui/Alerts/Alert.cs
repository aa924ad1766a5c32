namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>By these, alerts can be held back for a while.</summary>
[Flags]
public enum AlertKinds
{
    None = 0,
    Default = 1,
    Badge = 2,
}

/// <summary>Something that the player has to answer before anything else.</summary>
public abstract class Alert
{
    public virtual AlertKinds Kind => AlertKinds.Default;

    internal SpriteId Icon { get; private protected init; } = Sprites.Icons.Help;

    internal Phrase Title { get; private protected init; }

    internal Phrase Message { get; private protected init; }

    internal IReadOnlyList<Answer> Answers { get; private protected init; } = [];

    /// <summary>What the back key answers. Without this it does nothing, and nobody behind the alert hears of it.</summary>
    internal Answer? BackAnswer { get; private protected init; }

    /// <summary>What there is besides, between the words and the answers.</summary>
    internal Func<AlertView, Widget>? Content { get; private protected init; }
}

/// <summary>A button of an alert.</summary>
internal sealed record Answer(Phrase Text, Block? Chosen, ButtonLook Look)
{
    /// <summary>Comes in place of the alert that it answers, before all others that wait.</summary>
    public Alert? Next { get; init; }
}
