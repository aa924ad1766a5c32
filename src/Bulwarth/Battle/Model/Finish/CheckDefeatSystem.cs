/*
 * Works in two steps that share a BattleFinish entity. The first run with a Defeated wall and no
 * decision yet creates it and starts its one-second action; a run that finds the action finished
 * calls Lose. CheckVictorySystem also requires that no BattleFinish exists, so whichever system
 * creates it first decides the battle.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Loses the battle a moment after the wall has fallen or a task has failed.</summary>
public sealed class CheckDefeatSystem(BattleWorld world, BattleState state, LivesManager lives, RewardDraw reward) : ISystem
{
    private const float TimeBeforeFinish = 1;

    private readonly Filter lostWalls = world.Filter<Wall>().With<Defeated>();
    private readonly Filter enemies = world.Filter<Components.Enemies.Enemies>();
    private readonly Filter decided = world.Filter<BattleFinish>(), defeats = world.Filter<BattleFinish>().With<BattleDefeated>();

    public void Run()
    {
        if (decided.IsEmpty && !lostWalls.IsEmpty)
        {
            var finish = world.NewEntityWithId();
            world.Add<BattleFinish>(finish);
            world.Add<BattleDefeated>(finish);
            world.StartAction(finish, TimeBeforeFinish);
        }
        else if (world.HasFinishedAction(defeats.First))
        {
            Lose();
        }
    }

    private void Lose()
    {
        // A wall can be Defeated with health left, so the marker alone doesn't tell.
        state.isWallBroken = world.Get<Health>(lostWalls.First).currentAmount <= 0;
        state.hasCostLife = lives.DefeatCostsLife;
        lives.Decrement();
        state.hp = world.Get<Health>(enemies.First).currentAmount;
        reward.ForDefeat();
        state.HoldPause(this);
        // Comes last, so that subscribers find the health and reward filled in.
        state.battleDefeated.Value = true;
    }
}
