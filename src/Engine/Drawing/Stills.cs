namespace Tarrowind.Engine.Drawing;

/// <summary>What the backdrops looked like that were seen in the last frame.</summary>
internal sealed class Stills : IDisposable
{
    private readonly List<Still> kept = [];

    /// <summary>Lets go of those that the last frame did not show.</summary>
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

    /// <returns>Null when the backdrop has to be painted. What it looked like before is gone then.</returns>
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

    /// <summary>On the thread that draws, while the card is there.</summary>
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
