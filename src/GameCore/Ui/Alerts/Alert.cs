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

    /// <summary>It does not wait for an alert that has stepped aside, since that one waits for the payment.</summary>
    protected internal virtual bool IsPayment => false;

    protected internal SpriteId Icon { get; protected init; } = Sprites.Icons.Help;

    protected internal Phrase Title { get; protected init; }

    protected internal Phrase Message { get; protected init; }

    protected internal IReadOnlyList<AlertButton> Answers { get; protected init; } = [];

    /// <summary>What the back key answers. Without this it does nothing, and nothing behind the alert gets the key.</summary>
    protected internal AlertButton? BackAnswer { get; protected init; }

    /// <summary>What there is besides, between the words and the answers.</summary>
    protected internal Func<AlertView, Widget>? Content { get; protected init; }
}

/// <summary>A button of an alert.</summary>
public sealed record AlertButton(Phrase Text, Block? Chosen, ButtonLook Look)
{
    /// <summary>Comes in place of the alert that it answers, before all others that wait.</summary>
    public Alert? Next { get; init; }

    /// <summary>For an answer that does not simply end the alert: it is called in place of that.</summary>
    public Action<AlertView>? Handler { get; init; }
}
