using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;

namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>What somebody has said in a chat, beside their picture: others on the left, the player on the right.</summary>
public sealed class Message : Row
{
    private static readonly TextStyle author = new(11, Weight.Black) { Color = Theme.Fault };
    private static readonly TextStyle time = new(7.6f) { Color = Theme.FaintInk };
    private static readonly Color own = Color.Hex(0x3C6E1E);

    private readonly Column bubble;
    private readonly Row head;

    public Message(Tile picture, Phrase name, Phrase sentAt, bool isOwn = false)
    {
        Align = isOwn ? Align.TopRight : Align.TopLeft;
        Spacing = 8;
        var by = new Label(name) { Style = author, MaxLines = 1 };
        if (isOwn)
            by.Color = own;
        head = new Row
        {
            FlexibleWidth = 1, Spacing = 2,
            Children = [by, new Widget { MinWidth = 12, FlexibleWidth = 1 }, new Label(sentAt) { Style = time }],
        };
        bubble = new Column
        {
            Background = isOwn ? Sprites.Kit.MessageOwn : Sprites.Kit.Message,
            Padding = new Borders(10, 5, 8, 8), Spacing = 2, Align = Align.Left, MinHeight = 46, Children = [head],
        };
        if (!isOwn)
            Add(picture);
        Add(bubble);
        if (isOwn)
            Add(picture);
    }

    /// <summary>Words, or whatever else was sent.</summary>
    public Widget Body
    {
        init => bubble.Add(value);
    }

    /// <summary>Words as the player typed them.</summary>
    public string Text
    {
        init => Body = new Label(value) { Style = Theme.Text };
    }

    /// <summary>Beside the name.</summary>
    public SpriteId Mark
    {
        init => head.Add(new Picture(value) { Width = 15 }).SiblingIndex = 1;
    }
}
