namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A flat coloured area with round ends, for a short text or a number.</summary>
/// <param name="radius">Radius of the corners; by default, the ends are half circles.</param>
public class Pill(Color color, float radius = float.PositiveInfinity) : Row
{
    public Color Color { get; set; } = color;

    protected override void Draw(Painter painter)
    {
        var area = Area;
        painter.Fill(area, Color, MathF.Min(radius, area.Height / 2));
    }
}
