namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Bushes over the lower edge of the painted battlefield, for windows that show what is below it.</summary>
public sealed class Hedge : Picture
{
    /// <summary>So that the painted ground reaches below the bushes.</summary>
    private const float Lift = 16;

    public Hedge(SpriteId bushes) : base(bushes) =>
        (StandsOnOrigin, Position) = (true, new Vector2(0, DeviceScreen.UnitsHigh + Lift));

    protected override void Draw(Painter painter)
    {
        if (GetUpwards<Canvas>()!.Visible.Y < 0)
            base.Draw(painter);
    }
}
