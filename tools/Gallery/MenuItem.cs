/*
 * A clickable line of text that paints a background behind its label only while it is marked,
 * hovered or pressed.
 */
namespace Tarrowind.Gallery;

/// <summary>A line of the gallery's own lists.</summary>
public sealed class MenuItem : Clickable
{
    private static readonly TextStyle letters = new(10) { Color = Theme.Ink };

    private readonly Label label;

    public MenuItem(string text, Action clicked) : base(clicked)
    {
        Height = 17;
        label = Add(new Label(text) { Anchor = Anchor.Left, Position = new(8, 0), Style = letters });
    }

    public string Text
    {
        set => label.Text = value;
    }

    public bool IsMarked { get; set; }

    protected override void Draw(Painter painter)
    {
        // Being marked wins over the pointer: a marked item keeps the Chosen colour when hovered
        // or pressed.
        if (IsMarked || State is ControlState.Hovered or ControlState.Pressed)
            painter.Fill(Area, IsMarked ? Theme.Chosen : Theme.Sand, 5);
    }
}
