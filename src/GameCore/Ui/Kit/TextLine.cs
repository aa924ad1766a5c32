namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>One line of text. Its letters become smaller where room is scarce, as translations are often longer.</summary>
public sealed class TextLine : Label
{
    public TextLine(TextStyle style, Phrase text = default) : this(text) => Style = style;

    public TextLine(Phrase text = default) : base(text)
    {
        MinWidth = 0;
        MaxLines = 1;
        Shrinks = true;
    }
}
