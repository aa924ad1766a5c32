namespace Tarrowind.Engine.Interface;

/// <summary>Holds widgets on the device screen, with a whole number of pixels per unit by default.</summary>
public class Canvas : Widget
{
    private float factor;

    public Canvas()
    {
        Anchor = Anchor.BottomLeft;
        Name = "Canvas";
    }

    /// <summary>Pixels of the device screen per unit; by default, as many as the screen itself has.</summary>
    public float Factor
    {
        get => factor > 0 ? factor : StageOrNone?.Screen.Step ?? 1;
        set => Change(ref factor, value);
    }

    /// <summary>The area that the window shows: more than the canvas's rectangle if the window has another shape.</summary>
    public Rect Visible => Stage.Screen.Visible.Scale(1 / Factor);

    protected override Vector2 SizeIn(Vector2 parent) => (StageOrNone?.Screen.Size ?? Vector2.Zero) / Factor;

    protected override Matrix3x2 Local() => Matrix3x2.CreateScale(Factor) * Matrix3x2.CreateTranslation(Position);
}
