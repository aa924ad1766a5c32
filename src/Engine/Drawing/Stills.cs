namespace Tarrowind.Engine.Drawing;

/// <summary>The snapshots of the backdrops that are on the screen.</summary>
internal sealed class Stills : IDisposable
{
    private readonly List<Still> kept = [];

    /// <summary>Frees the snapshots that the last frame didn't show.</summary>
    public void BeginFrame()
    {
        for (var i = kept.Count - 1; i >= 0; i--)
        {
            if (!kept[i].IsSeen)
                LetGo(kept[i]);
            else
                kept[i].IsSeen = false;
        }
    }

    /// <returns>Null if the backdrop has to be painted. Its old snapshot is then freed.</returns>
    public Still? Find(Backdrop backdrop, in Matrix3x2 place, SKSizeI target)
    {
        if (backdrop.Still is not { } still)
            return null;
        if (still.HoldsFor(place, target, EditionOf(backdrop)))
        {
            still.IsSeen = true;
            return still;
        }

        LetGo(still);
        return null;
    }

    public Still Keep(Backdrop backdrop, SKImage image, in Matrix3x2 place)
    {
        var still = backdrop.Still = new Still(image, place, EditionOf(backdrop)) { IsSeen = true };
        kept.Add(still);
        return still;
    }

    /// <summary>Call on the render thread, before the graphics card's context is disposed.</summary>
    public void Dispose()
    {
        while (kept.Count > 0)
            LetGo(kept[^1]);
    }

    private static int EditionOf(Backdrop backdrop) => backdrop.Stage.Library.Art.Edition;

    private void LetGo(Still still)
    {
        kept.Remove(still);
        still.Dispose();
    }
}
