/*
 * Draws the merchant as a body with a separate arm, so that the arm can turn by itself. Wave moves
 * both, and it runs when she is tickled as well as when the store calls it.
 */
namespace Tarrowind.Bulwarth.UI.Store;

/// <summary>The woman behind the counter of the store.</summary>
public sealed class Merchant : Widget
{
    private readonly Picture arm = new Picture(Sprites.Store.MerchantArm) { StandsOnOrigin = true }.At(72, 33);
    private readonly Bouncing joy = new(delay: 0, stretch: 0.06f);

    /// <param name="x">With <paramref name="y"/>, the middle of her waist.</param>
    public Merchant(float x, float y)
    {
        Anchor = Anchor.BottomLeft with { Pivot = new Vector2(0.5f, 0) };
        Size = new Vector2(90, 116);
        IsHitTarget = true;
        Position = new Vector2(x, y);
        Scale = new Vector2(0.96f);
        Children = [new Picture(Sprites.Store.Merchant) { StandsOnOrigin = true }.At(45, 0), arm];
        Components = [joy, new Swaying(1.2f, 4), new Ticklish(Sounds.Greeting, Wave)];
    }

    public void Wave()
    {
        // The arm is stopped and set to 0 before it swings, as a wave that interrupts another
        // would otherwise start from a slanted arm.
        joy.Bounce(1);
        arm.KillTweens();
        arm.Rotation = 0;
        arm.TurnTo(-26, 0.16f).With(Ease.InOutSine).Repeat(6, swings: true);
    }
}
