/*
 * Draws a frame with a red fill held at its left end, so setting Part only has to change the
 * fill's width.
 */
namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>An enemy's health bar. It empties towards its left end.</summary>
public sealed class ThinBar : SceneObject
{
    private const float Height = 8, Rim = 2;

    private readonly float room;
    private readonly Picture fill;

    public ThinBar(float width)
    {
        room = width - Rim * 2;
        Add(new Picture(Sprites.Battle.Bars.Thin) { Size = new Vector2(width, Height) });
        fill = Add(new Picture(Sprites.Battle.Bars.ThinRed)
        {
            Anchor = Anchor.Left, Position = new Vector2(Rim - width / 2, 0), Size = new Vector2(room, Height - Rim * 2),
        });
    }

    public float Part
    {
        get;
        set
        {
            if (field == value)
                return;
            // With a width of 40, room is 36: half health gives 18, and 0.05 gives 1.8, raised to
            // 4. At 0 the fill is hidden instead.
            field = value;
            fill.Active = value > 0;
            // Never shorter than its two round ends.
            fill.Width = MathF.Max(Height - Rim * 2, room * value);
        }
    } = 1;
}
