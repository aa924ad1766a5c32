/*
 * Builds a toggle from a single row that holds an optional icon and a label. ShowState derives the
 * whole look from the control state and IsOn, so nothing else here has to remember which tab is
 * chosen.
 */
namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Opens one of several pages: <c>new Tab(Texts.Gold) { Group = tabs, Page = goldPage }</c>.</summary>
public sealed class Tab : Toggle
{
    private static readonly TextStyle chosen = new(11.5f, Weight.Black) { Color = Theme.Ink };
    private static readonly TextStyle closed =
        new(11.5f, Weight.Black) { Color = Color.Hex(0xEFE9E0), Outline = Color.Hex(0x877D70), OutlineWidth = 0.9f };
    /// <summary>
    /// Must stay below closed: static fields are initialised in textual order, and this one copies
    /// the outline width from it.
    /// </summary>
    private static readonly TextStyle other = closed with { Color = Color.Hex(0xFFF3D6), Outline = Color.Hex(0x5F3A20) };

    private readonly Picture icon = new() { Active = false, Width = 20 };
    private readonly TextLine label;
    private readonly Row content;

    public Tab(Phrase text)
    {
        Sound = Sounds.Tap;
        label = new TextLine(text);
        content = Add(new Row { Anchor = Anchor.Fill, Spacing = 2, Children = [icon, label] });
    }

    public SpriteId Icon
    {
        init
        {
            icon.Sprite = value;
            icon.Active = true;
        }
    }

    protected override void ShowState(ControlState state)
    {
        var isClosed = state == ControlState.Disabled;
        // Disabled is tested first, so a disabled tab that is on still gets the closed background
        // and text.
        content.Background = isClosed ? Sprites.Kit.TabDisabled : IsOn ? Sprites.Kit.TabSelected : Sprites.Kit.Tab;
        // The chosen tab is higher than the others, so that it seems to stand in front.
        content.Padding = new Insets(7, IsOn ? 0 : 4, 7, IsOn ? 2 : 0);
        label.Style = isClosed ? closed : IsOn ? chosen : other;
        icon.Alpha = isClosed ? 0.6f : 1;
    }
}
