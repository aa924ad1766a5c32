/*
 * Decides the battle by creating a BattleFinish entity, which shuts out CheckDefeatSystem, and
 * calls Win when that entity's three-second action has finished. Until then the systems go on
 * running, but the outcome stands.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Wins the battle a moment after the last enemy has fallen. A defeat can no longer come in between.</summary>
public sealed class CheckVictorySystem(
    BattleWorld world, BattleState state, GameConfiguration config, BattleSaveState saveState, RewardDraw reward) : ISystem
{
    private const float TimeBeforeFinish = 3;

    /// <summary>
    /// Doesn't ask for Ready, so enemies that have yet to appear also hold off the victory.
    /// </summary>
    private readonly Filter fighting = world.Filter<Enemy>().Without<Defeated>();
    private readonly Filter walls = world.Filter<Wall>(), lostWalls = world.Filter<Wall>().With<Defeated>();
    private readonly Filter decided = world.Filter<BattleFinish>(), victories = world.Filter<BattleFinish>().With<BattleWon>();

    public void Run()
    {
        if (decided.IsEmpty && fighting.IsEmpty && lostWalls.IsEmpty)
        {
            var finish = world.NewEntityWithId();
            world.Add<BattleFinish>(finish);
            world.Add<BattleWon>(finish);
            world.StartAction(finish, TimeBeforeFinish);
        }
        else if (world.HasFinishedAction(victories.First))
        {
            Win();
        }
    }

    private void Win()
    {
        // The reward is worked out from the current and next wave, so WinWave has to come after
        // it.
        reward.ForVictory();
        saveState.WinWave(config);
        state.hp = world.Get<Health>(walls.First).currentAmount;
        state.HoldPause(this);
        state.battleWon.Value = true;
    }
}
