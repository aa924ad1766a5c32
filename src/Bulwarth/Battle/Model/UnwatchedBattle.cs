namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>A whole battle without window, figures and save, as fast as one likes: for tests and tools.</summary>
public class UnwatchedBattle : BattleSession
{
    public UnwatchedBattle(WorldManagers player, params BoosterType[] boosters) : base(player, boosters)
    {
        var figures = new MissingFigures(World);
        Manager.SystemsRan.Subscribe(_ => figures.Run());
        Manager.StartBattle();
    }

    /// <summary>Whole frames, at least one.</summary>
    public void Run(float seconds, int framesPerSecond = 60)
    {
        for (var frames = MathF.Max(1, MathF.Round(seconds * framesPerSecond)); frames > 0; frames--)
            Manager.OnTick(1f / framesPerSecond);
    }

    /// <summary>A single frame.</summary>
    public void Run() => Run(0);
}
