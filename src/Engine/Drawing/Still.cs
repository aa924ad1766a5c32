namespace Tarrowind.Engine.Drawing;

/// <summary>A snapshot of a backdrop. It stays on the graphics card while the backdrop is seen.</summary>
/// <param name="image">As large as the target.</param>
/// <param name="place">From the backdrop's units to the target's pixels.</param>
/// <param name="edition">The <see cref="Art.Edition"/> that it shows.</param>
internal sealed class Still(SKImage image, Matrix3x2 place, int edition) : IDisposable
{
    /// <summary>Enlarged more than this, its pixels would show, so the backdrop is painted again.</summary>
    private const float Largest = 1.2f;

    public SKImage Image => image;

    /// <summary>Whether the last frame showed it.</summary>
    public bool IsSeen { get; set; }

    public bool IsGone { get; private set; }

    /// <summary>Transforms the snapshot's pixels to the target's, after the backdrop has moved.</summary>
    public Matrix3x2 MoveTo(in Matrix3x2 other) =>
        other != place && Matrix3x2.Invert(place, out var back) ? back * other : Matrix3x2.Identity;

    /// <summary>Whether it can be shown at the backdrop's new position, without leaving an edge of the target empty.</summary>
    public bool HoldsFor(in Matrix3x2 other, SKSizeI target, int newest)
    {
        if (IsGone || edition != newest || image.Width != target.Width || image.Height != target.Height)
            return false;

        const float Tolerance = 0.5f;
        var move = MoveTo(other);
        var corner = move.Translation;
        var opposite = Vector2.Transform(new Vector2(image.Width, image.Height), move);
        return move.M11 <= Largest && corner.X <= Tolerance && corner.Y <= Tolerance
            && opposite.X >= image.Width - Tolerance && opposite.Y >= image.Height - Tolerance;
    }

    public void Dispose()
    {
        IsGone = true;
        image.Dispose();
    }
}
