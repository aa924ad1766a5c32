namespace Tarrowind.Bulwarth.Battle;

/// <summary>Tells the analytics how a battle ended: once, however the player leaves it.</summary>
public sealed class WaveReport(IBattleState battle, WorldManagers world) : Component
{
    /// <summary>Before the save of a pause, which has to keep the count of attempts.</summary>
    private const int Priority = -1;

    /// <summary>Taken now, as a victory raises the level.</summary>
    private readonly int wave = world.Battles.Wave;

    private bool isSent;

    private BattleResult Result =>
        battle.BattleWon.CurrentValue ? BattleResult.Win
        : battle.BattleDefeated.CurrentValue ? BattleResult.Lose
        : BattleResult.Quit;

    protected override void OnCreated()
    {
        Bind(battle.BattleWon.Where(static won => won), _ => ReportOpenCastles());
        Bind(battle.BattleEnded.Where(static ended => ended), _ => Send());
        Own(Stage.Application.Listen(Priority, paused: SendIfDecided, quitting: Send));
    }

    protected override void OnDestroyed() => Send();

    private void ReportOpenCastles()
    {
        foreach (var castle in world.Config.collections.castles)
            if (castle.Id > 1 && world.Battles.IsOpen(castle.Id, world.Config))
                world.Analytics.OpenNewCastle(castle.Id);
    }

    private void SendIfDecided()
    {
        if (Result != BattleResult.Quit)
            Send();
    }

    private void Send()
    {
        if (isSent)
            return;
        isSent = true;
        world.Analytics.WaveEnded(Result, wave, battle.Hp);
    }
}
