namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A title on a cloth ribbon with tails at both sides. Set another background for other colours and heights.</summary>
public sealed class Ribbon : Row
{
    private readonly TextLine title;

    public Ribbon(Phrase title)
    {
        Background = Sprites.Kit.RibbonRed;
        // The tails reach a little below the cloth, on which the title is centred.
        Padding = new Insets(22, 0, 22, 2);
        this.title = Add(new TextLine(title));
    }

    public Phrase Title
    {
        get => title.Text;
        set => title.Text = value;
    }

    /// <summary>A title that needs more width is shrunk.</summary>
    public float MaxWidth
    {
        set => title.MaxWidth = value - Padding.Left - Padding.Right;
    }

    protected override void OnEnabled() =>
        title.Style = Theme.Bright(Height * 0.52f) with
        {
            OutlineWidth = 1.5f,
            Drop = 1.2f,
            Case = LetterCase.Capitals,
        };
}
