/*
 * Builds a bubble with a header row and the words below it, and puts the sender's picture beside
 * it. Whose message it is gets decided once, in the constructor, which picks the name's colour,
 * the bubble's sprite, the alignment and the picture's side from it. The properties afterwards
 * only fill in the parts.
 */
namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>What somebody has said in a chat, beside their picture: others on the left, the player on the right.</summary>
public sealed class Message : Row
{
    private static readonly TextStyle authorStyle = new(11, Weight.Black) { Color = Theme.Fault };
    /// <summary>
    /// Must stay below authorStyle, as static fields are initialised in the order they are written.
    /// </summary>
    private static readonly TextStyle ownStyle = authorStyle with { Color = Color.Hex(0x3C6E1E) };
    private static readonly TextStyle timeStyle = new(7.6f) { Color = Theme.FaintInk };

    private readonly Label author, time = new() { Style = timeStyle }, words = new() { Style = Theme.Text };
    private readonly Picture mark = new() { Width = 15, Active = false };
    private readonly Column bubble;

    public Message(Tile picture, bool isOwn)
    {
        Picture = picture;
        author = new Label { Style = isOwn ? ownStyle : authorStyle, MaxLines = 1 };
        bubble = new Column
        {
            Background = isOwn ? Sprites.Kit.MessageOwn : Sprites.Kit.Message,
            Padding = new Borders(10, 5, 8, 8), Spacing = 2, Align = Align.Left, MinHeight = 46,
            Children =
            [
                new Row
                {
                    // The empty flexible widget pushes the time to the right edge and keeps it at
                    // least 10 from the name or mark.
                    FlexibleWidth = 1, Spacing = 2,
                    Children = [author, mark, new Widget { MinWidth = 10, FlexibleWidth = 1 }, time],
                },
                words,
            ],
        };
        Spacing = 8;
        Align = isOwn ? Align.TopRight : Align.TopLeft;
        Add(bubble);
        // The bubble is already in the row, so index 0 moves the picture in front of it, and 1
        // leaves it after.
        Add(picture).SiblingIndex = isOwn ? 1 : 0;
    }

    public Tile Picture { get; }

    public Phrase Author
    {
        get => author.Text;
        set => author.Text = value;
    }

    public Phrase SentAt
    {
        get => time.Text;
        set => time.Text = value;
    }

    /// <summary>Exactly as it was typed.</summary>
    public string Words
    {
        get => words.Text.Text;
        set => words.Text = value;
    }

    /// <summary>Beside the name.</summary>
    public SpriteId Mark
    {
        get => mark.Sprite;
        // The picture is active only while it has a sprite.
        set => (mark.Sprite, mark.Active) = (value, !value.IsNone);
    }

    /// <summary>Whatever else can be sent: stands below the words.</summary>
    public Widget Extra
    {
        init => bubble.Add(value);
    }
}
