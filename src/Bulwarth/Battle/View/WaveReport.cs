namespace Tarrowind.Bulwarth.Battle;

/// <summary>
/// Counts a battle that is left undecided: once, however the player leaves it. <see cref="BattleManager"/> counts the others.
/// </summary>
public sealed class WaveReport(IBattleState battle, WorldManagers world) : Component
{
    /// <summary>Before the last save, which has to keep the count of attempts.</summary>
    private const int Priority = -10;

    /// <summary>Taken now, as a bonus code may lead to another one.</summary>
    private readonly int wave = world.Battles.NextWave(world.Config);

    private bool isSent;

    protected override void OnCreated()
    {
        Bind(battle.BattleEnded.Where(static ended => ended), _ => Send());
        Own(Stage.Application.Listen(Priority, quitting: Send));
    }

    protected override void OnDestroyed() => Send();

    private void Send()
    {
        if (isSent || battle.BattleWon.CurrentValue || battle.BattleDefeated.CurrentValue)
            return;
        isSent = true;
        world.Analytics.WaveEnded(BattleResult.Quit, wave, battle.Hp);
    }
}
