using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Something that the player has to answer before anything else.</summary>
public abstract class Alert
{
    internal SpriteId Icon { get; private protected init; } = Sprites.Icons.Help;

    internal Phrase Title { get; private protected init; }

    internal Phrase Message { get; private protected init; }

    internal IReadOnlyList<Answer> Answers { get; private protected init; } = [];

    /// <summary>What the back key answers. Without this it does nothing, and nothing behind the alert hears of it either.</summary>
    internal Answer? BackAnswer { get; private protected init; }
}

/// <summary>A button of an alert.</summary>
internal sealed record Answer(Phrase Text, Block? Chosen, ButtonLook Look);
