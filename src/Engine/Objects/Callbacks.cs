/*
 * A behaviour that starts running waits in a queue until the next Update, which gives it its first
 * frame and then lists it in a turn for each callback interface it implements. Stopping removes
 * nothing at once: each turn drops stopped members while it runs. Destroyed objects and components
 * wait in a second queue until EndDestroyed takes them out of the tree and ends them.
 */
namespace Tarrowind.Engine.Objects;

/// <summary>Calls the behaviours on the stage at their turns in the frame, in the order they became active.</summary>
internal sealed class Callbacks(Stage stage)
{
    private readonly List<Behaviour> entering = [];
    private readonly Turn<IUpdate> updates = new(stage, 1, static behaviour => behaviour.Update());
    private readonly Turn<ILateUpdate> lateUpdates = new(stage, 2, static behaviour => behaviour.LateUpdate());
    private readonly Turn<IBeforeLayout> beforeLayout = new(stage, 4, static behaviour => behaviour.BeforeLayout());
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
        // Count is read again at each step, so behaviours that a first frame creates get theirs in
        // this same pass.
        for (var i = 0; i < entering.Count; i++)
        {
            var behaviour = entering[i];
            // One switched off and on again before its first frame is queued twice; IsStarted
            // skips the second entry.
            if (!behaviour.IsRunning || behaviour.IsStarted)
                continue;
            stage.Guard(behaviour, static behaviour => behaviour.BeginFirstFrame());
            List(behaviour);
        }

        entering.Clear();
        updates.Run();
    }

    public void LateUpdate()
    {
        lateUpdates.Run();
        beforeLayout.Run();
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
        updates.Add(behaviour);
        lateUpdates.Add(behaviour);
        beforeLayout.Add(behaviour);
    }

    /// <summary>The behaviours that get one kind of callback.</summary>
    /// <param name="mark">The bit of <see cref="Behaviour.Turns"/> that stands for this list.</param>
    private sealed class Turn<T>(Stage stage, byte mark, Action<T> call) where T : class
    {
        private readonly List<Behaviour> members = [];

        public void Add(Behaviour behaviour)
        {
            // One disabled and enabled again between two runs is still a member; without the bit
            // it would be called twice.
            if (behaviour is not T || (behaviour.Turns & mark) != 0)
                return;
            behaviour.Turns |= mark;
            members.Add(behaviour);
        }

        public void Run()
        {
            // The list is compacted while it is walked: inactive behaviours leave it, and rejoin at its end when enabled.
            var kept = 0;
            for (var i = 0; i < members.Count; i++)
            {
                var member = members[i];
                if (member.IsRunning)
                {
                    try
                    {
                        call((T)(object)member);
                    }
                    catch (Exception error)
                    {
                        stage.Report(error, member);
                    }
                }

                // Checked again because the call may have stopped it. With A, B, C and B stopped,
                // C moves to index 1, kept is 2, and one entry is cut.
                if (member.IsRunning)
                    members[kept++] = member;
                else
                    member.Turns &= (byte)~mark;
            }

            members.RemoveRange(kept, members.Count - kept);
        }
    }
}
