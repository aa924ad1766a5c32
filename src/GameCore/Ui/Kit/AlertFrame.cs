/*
 * Builds a dialog as a column: the constructor adds the medallion, title and message, then the
 * init properties append their rows below.
 */
namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>The small frame of a question or message, with a picture on its upper edge and the answers below.</summary>
public sealed class AlertFrame : Column
{
    private const float MaxTextWidth = 320, AnswerHeight = 40;

    private static readonly TextStyle heading = Theme.Name with { Size = 17, Case = LetterCase.Capitals };
    private static readonly TextStyle text = new(12) { Color = Theme.FaintInk, LineSpacing = 1.2f };

    public AlertFrame(SpriteId icon, Phrase title, Phrase message)
    {
        Background = Sprites.Kit.Alert;
        Padding = new Insets(24, 26, 24, 20);
        Spacing = 2;
        MinWidth = 150;
        MinHeight = 124;
        IsHitTarget = true;
        // Floats astride the top edge, outside the column's flow.
        Add(new Picture(Sprites.Kit.Medallion)
        {
            Floating = true, Anchor = Anchor.Top.Astride, Position = new Vector2(0, -2),
            Children = [new Picture(icon) { Width = 31 }],
        });
        Add(new Label(title) { Style = heading, Align = Align.Center, MaxWidth = MaxTextWidth });
        // Without a message there is no label, so no spacing is spent on it.
        if (!message.IsEmpty)
            Add(new Label(message) { Style = text, Align = Align.Center, MaxWidth = MaxTextWidth });
    }

    /// <summary>Extra content between the message and the buttons.</summary>
    public Widget? Content
    {
        // Appended when it is set, so an object initializer must name Content before Answers to
        // keep it above the buttons.
        init
        {
            if (value != null)
                Add(new Row { Padding = new Insets(0, 8, 0, 0), Children = [value] });
        }
    }

    public IReadOnlyList<Button> Answers
    {
        init
        {
            // Replaces whatever height the buttons had. From 40, Button derives a least width of
            // 76 (40 × 1.9).
            foreach (var answer in value)
                answer.Height = AnswerHeight;
            // An empty list adds no row, and so no padding.
            if (value.Count > 0)
                Add(new Row { Spacing = Theme.Gap, Padding = new Insets(0, 10, 0, 0), Children = value });
        }
    }
}
