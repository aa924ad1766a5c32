namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>One statistic of a player or clan, with its icon and name.</summary>
public sealed class StatTile : Column
{
    private readonly Picture picture;
    private readonly TextLine value = new(new TextStyle(15, Weight.Black) { Color = Theme.Ink });
    private readonly TextLine name;
    private readonly bool isLying;

    /// <param name="picture">Shown before the value.</param>
    /// <param name="name">Shown below the value.</param>
    /// <param name="isLying">Makes the tile low and wide, with the picture alone on the left.</param>
    public StatTile(SpriteId picture, Phrase name, bool isLying = false)
    {
        this.picture = new Picture(picture);
        this.isLying = isLying;
        this.name = new TextLine(Theme.Note, name);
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

    /// <summary>For a lying tile that is at least 46 units high: larger text and picture.</summary>
    public bool IsLarge
    {
        get;
        init
        {
            field = value;
            if (!value)
                return;
            this.value.Style = this.value.Style with { Size = 14 };
            name.Style = Theme.Note with { Size = 10.5f };
            Value = Value;
        }
    }

    /// <summary>If it is empty, the picture of an upright tile is larger.</summary>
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

    /// <summary>For a tile whose subject can change, such as a country.</summary>
    public void Rename(SpriteId picture, Phrase name)
    {
        this.picture.Sprite = picture;
        this.name.Text = name;
    }
}
