namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>One figure of somebody's record, with its picture and name.</summary>
public sealed class StatTile : Column
{
    private readonly Picture picture;
    private readonly TextLine value = new(new TextStyle(15, Weight.Black) { Color = Theme.Ink });

    public StatTile(SpriteId picture, Phrase name)
    {
        Background = Sprites.Kit.Card;
        Padding = new Borders(4, 2, 4, 6);
        Spacing = 2;
        Size = new Vector2(70, 54);
        Add(new Row { Spacing = 4, Children = [this.picture = new Picture(picture), value] });
        Add(new TextLine(Theme.Note, name));
        Value = default;
    }

    /// <summary>Without one the picture is larger: it says enough.</summary>
    public Phrase Value
    {
        get => value.Text;
        set
        {
            (this.value.Text, this.value.Active) = (value, !value.IsEmpty);
            picture.Width = value.IsEmpty ? 34 : 26;
        }
    }
}
