namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Kinds of alerts, each of which can be held back for a while.</summary>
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

    /// <summary>Whether the alert belongs to a payment. If so, it can open while another alert steps aside.</summary>
    protected internal virtual bool IsPayment => false;

    protected internal SpriteId Icon { get; protected init; } = Sprites.Icons.Help;

    protected internal Phrase Title { get; protected init; }

    protected internal Phrase Message { get; protected init; }

    protected internal IReadOnlyList<AlertButton> Answers { get; protected init; } = [];

    /// <summary>
    /// The answer that the back key gives. If it is null, the alert ignores the key, and nothing behind it gets the key.
    /// </summary>
    protected internal AlertButton? BackAnswer { get; protected init; }

    /// <summary>Extra content between the message and the buttons.</summary>
    protected internal Func<AlertView, Widget>? Content { get; protected init; }
}

/// <summary>A button of an alert.</summary>
public sealed record AlertButton(Phrase Text, Block? Chosen, ButtonLook Look)
{
    /// <summary>The alert that follows this answer at once, before any that are waiting.</summary>
    public Alert? Next { get; init; }

    /// <summary>Called instead of closing the alert, for answers that may have to keep it open for a while.</summary>
    public Action<AlertView>? Handler { get; init; }
}
