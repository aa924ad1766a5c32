/*
 * Draws one thin line if there is no text, or else a red pill with the text between two equally
 * flexible lines, which keep it centred.
 */
namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A line across a list, with an optional text in the middle.</summary>
public sealed class Divider : Row
{
    public Divider(Phrase word = default)
    {
        FlexibleWidth = 1;
        Spacing = 2;
        var color = word.IsEmpty ? Theme.Line : Color.Hex(0xE64B3C);
        Add(new Pill(color) { Height = 1.6f, FlexibleWidth = 1 });
        // Without a text, the single line added above already fills the whole width.
        if (word.IsEmpty)
            return;
        var label = new Label(word) { Style = new TextStyle(9.4f, Weight.Black) };
        Add(new Pill(color) { Height = 16, Padding = new Insets(9, 0, 9, 0), Children = [label] });
        Add(new Pill(color) { Height = 1.6f, FlexibleWidth = 1 });
    }
}
