namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A small picture, what it stands for, and at the end something to do with it: one of the settings.</summary>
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
