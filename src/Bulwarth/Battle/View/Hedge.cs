namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Hides the lower end of the battlefield in windows that show more than that.</summary>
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
