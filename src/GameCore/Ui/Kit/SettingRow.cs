namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A row with an icon, a name, and a control at the end, as in the settings.</summary>
public class SettingRow : Row
{
    private static readonly Color wood = Color.Hex(0xB98450);

    public SettingRow(SpriteId icon, Phrase name, Widget control)
    {
        Background = Sprites.Kit.Card;
        Height = 36;
        Spacing = 9;
        Padding = new Insets(8, 0, 9, 3);
        Add(new Pill(wood) { Size = new Vector2(25), Children = [new Picture(icon) { Width = 20 }] });
        Add(new TextLine(Theme.Heading, name) { FlexibleWidth = 1 });
        Add(control);
    }
}
