using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;

namespace Tarrowind.Gallery;

/// <summary>A line of the gallery's own lists.</summary>
public sealed class MenuItem : Clickable
{
    private static readonly Color marked = Color.Hex(0xF2B544), hovered = Color.Hex(0x55646E);

    private readonly Label label;

    public MenuItem(string text, Action clicked) : base(clicked)
    {
        Height = 18;
        label = Add(new Label(text) { Anchor = Anchor.Left, Position = new(8, 0), Style = new TextStyle(10) });
    }

    public string Text
    {
        get => label.Text.Text;
        set => label.Text = value;
    }

    public bool IsMarked
    {
        get;
        set
        {
            field = value;
            label.Color = value ? Color.Black : Color.White;
        }
    }

    protected override void Draw(Painter painter)
    {
        if (IsMarked)
            painter.Fill(Area, marked, 4);
        else if (State is ControlState.Hovered or ControlState.Pressed)
            painter.Fill(Area, hovered, 4);
    }
}
