namespace Tarrowind.Engine.Time;

/// <summary>Steps that are played over several frames.</summary>
public sealed class Routine
{
    internal Routine(Behaviour owner, IEnumerator<Wait?> steps) => (Owner, Steps) = (owner, steps);

    /// <summary>Played to its end, stopped, or ended by an error.</summary>
    public bool IsOver { get; private set; }

    internal Behaviour Owner { get; }
    internal IEnumerator<Wait?> Steps { get; }

    public void Stop() => IsOver = true;
}

/// <summary>Plays the routines of all objects, in the order of their start.</summary>
internal sealed class Routines(Stage stage)
{
    private readonly List<Routine> running = [];

    public Routine Start(Behaviour owner, IEnumerable<Wait?> steps)
    {
        var routine = new Routine(owner, steps.GetEnumerator());
        if (!owner.IsRunning)
            throw new InvalidOperationException($"{owner} is not active and cannot start a routine.");
        running.Add(routine);
        Step(routine);
        return routine;
    }

    public void StopAll(Behaviour owner)
    {
        foreach (var routine in running)
            if (routine.Owner == owner)
                routine.Stop();
    }

    /// <summary>Plays every routine whose wait is over.</summary>
    /// <param name="endOfFrame">Which of the frame's two turns this is.</param>
    public void Update(bool endOfFrame)
    {
        // Routines that start during this walk have played their first step already.
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = running[i];
            if (!routine.IsOver && routine.Steps.Current == Wait.EndOfFrame == endOfFrame && IsDue(routine))
                Step(routine);
        }

        running.RemoveAll(static routine => routine.IsOver);
    }

    private bool IsDue(Routine routine)
    {
        try
        {
            return routine.Steps.Current?.IsOver(stage.Clock) ?? true;
        }
        catch (Exception error)
        {
            stage.Report(error, routine.Owner);
            routine.Stop();
            return false;
        }
    }

    private void Step(Routine routine)
    {
        try
        {
            if (!routine.Steps.MoveNext())
                routine.Stop();
        }
        catch (Exception error)
        {
            stage.Report(error, routine.Owner);
            routine.Stop();
        }
    }
}
