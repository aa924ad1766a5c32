namespace Tarrowind.Bulwarth.Battle;

/// <summary>
/// Reports a battle that ends undecided, however the player leaves it. <see cref="BattleManager"/> reports decided ones.
/// </summary>
public sealed class WaveReport(IBattleState battle, WorldManagers world) : Component
{
    /// <summary>Runs before the last save, which must include the count of attempts.</summary>
    private const int Priority = -10;

    /// <summary>The wave being fought. Fixed at the start, as a bonus code may change the next wave.</summary>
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
