namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>One line of text. It shrinks if there is too little room, as translations are often longer.</summary>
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
