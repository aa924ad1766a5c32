namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A chat message beside its sender's portrait: the player's own on the right, all others on the left.</summary>
public class ChatBubble : Row
{
    private static readonly TextStyle timeStyle = new(9) { Color = Theme.FaintInk };

    private readonly Widget portrait;
    private readonly UncutLabel time = new() { Style = timeStyle };

    /// <param name="portrait">Shown beside the bubble.</param>
    /// <param name="author">The header with the sender's name.</param>
    /// <param name="body">The text, or whatever else was sent, from top to bottom.</param>
    public ChatBubble(Widget portrait, Widget author, params Widget[] body)
    {
        Spacing = 8;
        FlexibleWidth = 1;
        this.portrait = Add(portrait);
        Body = Add(new Column
        {
            Padding = new Insets(9, 2, 9, 4), Align = Align.TopLeft,
            Children =
            [
                new Row
                {
                    FlexibleWidth = 1, Height = 16, Children = [author, new Widget { MinWidth = 10, FlexibleWidth = 1 }, time],
                },
                .. body,
            ],
        });
        IsOwn = false;
    }

    public Column Body { get; }

    public bool IsOwn
    {
        get;
        set
        {
            field = value;
            Align = value ? Align.TopRight : Align.TopLeft;
            portrait.SiblingIndex = value ? 1 : 0;
            Body.Background = IsBare ? default : value ? Sprites.Kit.MessageOwn : Sprites.Kit.Message;
        }
    }

    /// <summary>Has no bubble around it, for stickers.</summary>
    public bool IsBare
    {
        get;
        init
        {
            field = value;
            if (value)
            {
                Body.Background = default;
                Body.Padding = default;
            }
        }
    }

    public Phrase SentAt
    {
        get => time.Text;
        set => time.Text = value;
    }
}
