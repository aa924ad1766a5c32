/*
 * A toggle whose whole look follows from its state. ShowState picks board, text style, tilt and
 * size afresh each time, so nothing has to be undone when another tab of the group is chosen.
 */
namespace Tarrowind.Bulwarth.City.UI.Views;

/// <summary>A tab of the store, as a wooden sign. The chosen one is pale and points at its wares.</summary>
public sealed class StoreTabButton : Toggle
{
    private static readonly TextStyle chosen = new(10, Weight.Black)
    {
        Color = Theme.Ink, LineSpacing = 1.05f, Case = LetterCase.Capitals,
    };
    /// <summary>
    /// Copies the style above, which must stay declared first: static fields are initialized in the
    /// order of the text.
    /// </summary>
    private static readonly TextStyle other =
        chosen with { Color = Color.Hex(0xFFF3D6), Outline = Color.Hex(0x5F3A20), OutlineWidth = 1 };

    private readonly Picture board = new Picture { StandsOnOrigin = true }.At(0, 34);
    private readonly Label label;

    public StoreTabButton(SpriteId icon, Phrase text)
    {
        Size = new Vector2(114, 34);
        Sound = Sounds.Tap;
        label = new Label(text) { Size = new Vector2(80, 30), MaxLines = 2, Shrinks = true, Align = Align.Left }.At(74, 18);
        Children = [board, new Picture(icon) { Width = 26 }.At(18, 18), label];
    }

    protected override void ShowState(ControlState state)
    {
        board.Sprite = IsOn ? Sprites.Store.SignChosen : Sprites.Store.Sign;
        label.Style = IsOn ? chosen : other;
        // The pattern covers both states, so this reads as "not chosen, and either hovered or
        // selected". A chosen sign never tilts.
        Rotation = !IsOn && state is ControlState.Hovered or ControlState.Selected ? 1.5f : 0;
        Scale = new Vector2(state == ControlState.Pressed ? 0.97f : 1);
    }
}
