/*
 * Lays out one entry of a ranking from left to right, with the name above the note in a flexible
 * column that pushes the value and its icon to the end. The constructor fixes the picture and the
 * value's icon; the properties write straight to the labels, so a row can be filled again for
 * another entry.
 */
namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A player or clan in a list: place, picture, name, a note below it, and a value at the end.</summary>
public sealed class ListRow : Row
{
    private static readonly Color medal = Color.Hex(0xC77A12);

    private readonly Label place = new() { Style = new TextStyle(16, Weight.Black), MinWidth = 24, Align = Align.Center };
    private readonly TextLine name = new(Theme.Name), note = new(Theme.Note);
    private readonly Label value = new() { Style = Theme.Name };

    public ListRow(Tile picture, SpriteId valueIcon)
    {
        Picture = picture;
        Background = Sprites.Kit.Card;
        Padding = new Borders(6, 4, 12, 6);
        Spacing = 8;
        Height = 48;
        Add(place);
        Add(picture);
        Add(new Column { FlexibleWidth = 1, Align = Align.Left, Spacing = 1, Children = [name, note] });
        Add(new Picture(valueIcon) { Width = 22 });
        Add(value);
    }

    public Tile Picture { get; }

    /// <summary>The first three stand out.</summary>
    public int Place
    {
        get;
        set
        {
            field = value;
            place.Text = value.ToString();
            // Places up to 3 get the medal colour, so 3 still stands out and 4 is faint.
            place.Color = value <= 3 ? medal : Theme.FaintInk;
        }
    }

    public Phrase Title
    {
        get => name.Text;
        set => name.Text = value;
    }

    public Phrase Note
    {
        get => note.Text;
        set => note.Text = value;
    }

    public Phrase Value
    {
        get => value.Text;
        // Needs "this", as a bare "value" in a setter is the assigned phrase and not the label.
        set => this.value.Text = value;
    }

    /// <summary>The player's own row.</summary>
    public bool IsOwn
    {
        // Kept only in the background, so giving the row any other background makes this false.
        get => Background == Sprites.Kit.CardSelected;
        set => Background = value ? Sprites.Kit.CardSelected : Sprites.Kit.Card;
    }
}
