namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>One figure of a player's or a clan's record, with its picture and name.</summary>
public sealed class StatTile : Column
{
    private readonly Picture picture;
    private readonly TextLine value = new(new TextStyle(15, Weight.Black) { Color = Theme.Ink });
    private readonly Label name;
    private readonly bool isLying;

    /// <param name="picture">Stands before the figure.</param>
    /// <param name="name">Stands under it.</param>
    /// <param name="isLying">Low and wide: the picture has the left side to itself.</param>
    public StatTile(SpriteId picture, Phrase name, bool isLying = false)
    {
        this.picture = new Picture(picture);
        this.isLying = isLying;
        this.name = new Label(name) { Style = Theme.Note, MaxLines = 1, MinWidth = 0 };
        Background = Sprites.Kit.Card;
        if (isLying)
        {
            Padding = new Insets(6, 0, 4, 2);
            Size = new Vector2(98, 37);
            value.Style = value.Style with { Size = 12.5f };
            var words = new Column { FlexibleWidth = 1, Align = Align.Left, Spacing = -1, Children = [value, this.name] };
            Add(new Row { FlexibleWidth = 1, Spacing = 4, Children = [this.picture, words] });
        }
        else
        {
            Padding = new Insets(4, 2, 4, 6);
            Size = new Vector2(70, 54);
            Spacing = 2;
            Children = [new Row { Spacing = 4, Children = [this.picture, value] }, this.name];
        }

        Value = default;
    }

    /// <summary>For a lying tile of 46 units or more: larger letters and picture.</summary>
    public bool IsLarge
    {
        get;
        init
        {
            field = value;
            if (!value)
                return;
            (this.value.Style, name.Style) = (this.value.Style with { Size = 16 }, Theme.Note with { Size = 10.5f });
            Value = Value;
        }
    }

    /// <summary>Without one the picture of a standing tile is larger.</summary>
    public Phrase Value
    {
        get => value.Text;
        set
        {
            this.value.Text = value;
            this.value.Active = !value.IsEmpty;
            picture.Width = IsLarge ? 27 : isLying ? 21 : value.IsEmpty ? 34 : 26;
        }
    }

    /// <summary>For a figure that is about something else from time to time, such as a country.</summary>
    public void Rename(SpriteId picture, Phrase name) => (this.picture.Sprite, this.name.Text) = (picture, name);
}
