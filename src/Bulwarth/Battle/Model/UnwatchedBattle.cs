namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>A battle without a window or views, for tests and tools. It runs as fast as the machine can.</summary>
public class UnwatchedBattle : BattleSession
{
    public UnwatchedBattle(WorldManagers player, params BoosterType[] boosters) : base(player, boosters)
    {
        var figures = new MissingFigures(World);
        Manager.SystemsRan.Subscribe(_ => figures.Run());
        Manager.StartBattle();
    }

    /// <summary>Plays this many seconds, rounded to whole frames. Plays at least one frame.</summary>
    public void Run(float seconds, int framesPerSecond = 60)
    {
        for (var frames = MathF.Max(1, MathF.Round(seconds * framesPerSecond)); frames > 0; frames--)
            Manager.OnTick(1f / framesPerSecond);
    }

    /// <summary>Plays a single frame.</summary>
    public void Run() => Run(0);
}
