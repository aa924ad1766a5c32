namespace Tarrowind.Engine.Time;

/// <summary>
/// Plays the stage's tweens, in the order they were created: if two change the same value, the later one wins.
/// </summary>
internal sealed class Tweens(Stage stage)
{
    private readonly List<Tween> running = [];

    public T Add<T>(T tween) where T : Tween
    {
        running.Add(tween);
        return tween;
    }

    public void KillAll(Behaviour owner)
    {
        foreach (var tween in running)
            if (tween.Owner == owner)
                tween.Kill();
    }

    public void Update()
    {
        // Tweens that are created during this loop begin in the next frame.
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = running[i];
            if (tween.IsOver || tween.IsPart)
                continue;
            if (tween.Owner.IsGone)
            {
                tween.Kill();
                continue;
            }

            try
            {
                tween.Advance(tween.IsReal ? stage.Clock.RealDelta : stage.Clock.Delta);
            }
            catch (Exception error)
            {
                stage.Report(error, tween.Owner);
                tween.Kill();
            }
        }

        running.RemoveAll(static tween => tween.IsOver || tween.IsPart);
    }
}
