using Tarrowind.Engine.Hosting;

namespace Tarrowind.Engine.Objects;

/// <summary>Calls everything on the stage at its time in the frame, in the order in which it became active.</summary>
internal sealed class Callbacks(Stage stage)
{
    private readonly List<Behaviour> entering = [];
    private readonly List<Behaviour> updates = [];
    private readonly List<Behaviour> lateUpdates = [];
    private readonly List<(Behaviour Gone, List<Component>? From)> ending = [];

    public void Enter(Behaviour behaviour)
    {
        if (!behaviour.IsStarted)
            entering.Add(behaviour);
        else
            List(behaviour);
    }

    public void Update()
    {
        for (var i = 0; i < entering.Count; i++)
        {
            var behaviour = entering[i];
            if (!behaviour.IsRunning || behaviour.IsStarted)
                continue;
            stage.Guard(behaviour, behaviour.BeginFirstFrame);
            List(behaviour);
        }

        entering.Clear();

        var kept = 0;
        for (var i = 0; i < updates.Count; i++)
        {
            var behaviour = updates[i];
            if (behaviour.IsRunning)
            {
                try
                {
                    ((IUpdate)behaviour).Update();
                }
                catch (Exception error)
                {
                    stage.Report(error, behaviour);
                }
            }

            Keep(updates, i, ref kept, behaviour, ref behaviour.IsListed);
        }

        updates.RemoveRange(kept, updates.Count - kept);
    }

    public void LateUpdate()
    {
        var kept = 0;
        for (var i = 0; i < lateUpdates.Count; i++)
        {
            var behaviour = lateUpdates[i];
            if (behaviour.IsRunning)
            {
                try
                {
                    ((ILateUpdate)behaviour).LateUpdate();
                }
                catch (Exception error)
                {
                    stage.Report(error, behaviour);
                }
            }

            Keep(lateUpdates, i, ref kept, behaviour, ref behaviour.IsListedLate);
        }

        lateUpdates.RemoveRange(kept, lateUpdates.Count - kept);
    }

    public void EndLater(Behaviour behaviour, List<Component>? from = null) => ending.Add((behaviour, from));

    public void EndDestroyed()
    {
        for (var i = 0; i < ending.Count; i++)
        {
            var (gone, from) = ending[i];
            if (gone is SceneObject sceneObject)
                sceneObject.Leave();
            else if (from!.Remove((Component)gone))
                gone.End();
        }

        ending.Clear();
    }

    private void List(Behaviour behaviour)
    {
        if (behaviour is IUpdate && !behaviour.IsListed)
        {
            behaviour.IsListed = true;
            updates.Add(behaviour);
        }

        if (behaviour is ILateUpdate && !behaviour.IsListedLate)
        {
            behaviour.IsListedLate = true;
            lateUpdates.Add(behaviour);
        }
    }

    /// <summary>Closes the gaps that sleepers leave. One that wakes up again stands at the end.</summary>
    private static void Keep(List<Behaviour> list, int index, ref int kept, Behaviour behaviour, ref bool isListed)
    {
        isListed = behaviour.IsRunning;
        if (isListed)
        {
            if (kept != index)
                list[kept] = behaviour;
            kept++;
        }
    }
}
