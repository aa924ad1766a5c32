namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Rows of bushes below a painted landscape, as far down as the window shows.</summary>
internal sealed class Hedge : Picture
{
    /// <summary>Distance from one row to the next. Each row hides the plain lower end of the row above.</summary>
    public const float Pitch = 66;

    private readonly float top;

    /// <param name="top">Height of the first row above the lower edge of the landscape.</param>
    public Hedge(SpriteId bushes, float top) : base(bushes)
    {
        this.top = top;
        StandsOnOrigin = true;
        Position = new Vector2(0, DeviceScreen.UnitsHigh + top);
    }

    protected override void Draw(Painter painter)
    {
        var lowest = GetUpwards<Canvas>()!.Visible.Y;
        // Each row mirrors the one above, or flowers would stand in columns.
        var down = Matrix3x2.CreateScale(-1, 1, Area.Center) * Matrix3x2.CreateTranslation(0, -Pitch);
        for (var y = top; lowest < MathF.Min(y, 0); y -= Pitch)
        {
            base.Draw(painter);
            painter.World = down * painter.World;
        }
    }
}
