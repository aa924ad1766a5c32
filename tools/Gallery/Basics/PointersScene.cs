/*
 * Draws a circle where the pointer was last pressed or dragged. The field fills the scene, keeps
 * the mark in its own coordinates and changes the circle's size with the wheel; the step clicks
 * its middle and the check reads the mark back.
 */
namespace Tarrowind.Gallery.Basics;

/// <summary>Marks where pointers press, drag and turn their wheels.</summary>
public sealed class PointersScene : GalleryScene
{
    public PointersScene()
    {
        var field = Show(new Field());
        Show(new Label("Press, drag and turn the wheel") { Anchor = Anchor.Top, Position = new(0, -20) });

        Step("press the middle", () => Click(field));
        // Allows a deviation of less than 1, as the position has been converted from screen
        // coordinates.
        Check("a mark stands there", () => Vector2.Distance(field.Mark, field.Size / 2) < 1);
    }

    private sealed class Field : Widget, IPressHandler, IDragHandler, IWheelHandler
    {
        private float radius = 20;
        private bool isDown;

        public Field()
        {
            Anchor = Anchor.Fill;
            IsHitTarget = true;
        }

        public Vector2 Mark { get; private set; }

        public void Pressed(PointerEvent pointer)
        {
            Mark = FromScreen(pointer.Position);
            isDown = true;
        }

        public void Released(PointerEvent pointer) => isDown = false;

        public void Dragged(PointerEvent pointer) => Mark = FromScreen(pointer.Position);

        public bool Wheeled(Vector2 notches, PointerEvent pointer)
        {
            // Each notch adds or takes 3 within 5 to 100, so two notches up turn 20 into 26.
            radius = Math.Clamp(radius + notches.Y * 3, 5, 100);
            return true;
        }

        /// <summary>
        /// A corner radius of half the side makes the square a circle.
        /// </summary>
        protected override void Draw(Painter painter) => painter.Fill(
            new Rect(Mark.X - radius, Mark.Y - radius, radius * 2, radius * 2),
            isDown ? Color.Hex(0xF2B544) : Color.White, radius);
    }
}
