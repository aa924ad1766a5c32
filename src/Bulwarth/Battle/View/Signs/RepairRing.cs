namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Asks for the repair of a ruin, and shows its progress.</summary>
public sealed class RepairRing : Gauge
{
    public RepairRing()
    {
        Add(new Picture(Sprites.Battle.Signs.Ring));
        Add(new Arc(this));
        Add(new Picture(Sprites.Battle.Signs.RingHub));
    }

    private sealed class Arc(RepairRing ring) : Widget
    {
        private static readonly Color done = Color.Hex(0x35C935);

        protected override void Draw(Painter painter) => painter.Arc(Vector2.Zero, 12, 4, ring.Part, done);
    }
}
