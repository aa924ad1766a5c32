namespace Tarrowind.Balance;

/// <summary>How a wave ended.</summary>
/// <param name="Wall">The share of the wall that was left.</param>
/// <param name="Requests">What defenders asked for.</param>
/// <param name="Green">What of that came before they lost their patience.</param>
/// <param name="Gold">The reward, and what lay on the field.</param>
/// <param name="FailedTasks">The tasks that lost it.</param>
public sealed record Outcome(
    bool IsWon, float Wall, float Seconds, int Requests, int Green, double Gold, IReadOnlyList<TaskType> FailedTasks);

/// <summary>One wave, played to its end without a picture.</summary>
public static class Match
{
    private const float Frame = 1 / 30f;

    /// <summary>Whoever has not won by then never will.</summary>
    private const float LongestSeconds = 400;

    /// <param name="moreUpgrades">Steps that the player has bought besides those that he can be expected to have.</param>
    public static Outcome Play(GameConfiguration config, int wave, Skill skill, int seed, int moreUpgrades = 0)
    {
        var journey = new Journey(wave, config, seed);
        journey.BuyUpgrades(moreUpgrades);
        return Play(journey.Player, skill, seed);
    }

    /// <param name="world">Of somebody who takes the reward, the bonus too.</param>
    /// <param name="seed">For what his hands do.</param>
    public static Outcome Play(WorldManagers world, Skill skill, int seed)
    {
        var battle = new UnwatchedBattle(world);
        var player = new Player(battle.World, skill, new Random(seed));
        var requests = new RequestCount(battle.World);
        while (!battle.IsOver && battle.World.BattleTime < LongestSeconds)
        {
            player.Play(Frame);
            battle.Manager.OnTick(Frame);
            requests.Update();
        }

        battle.Manager.TakeBonus();
        Filter walls = battle.World.Filter<Wall>();
        var (state, wall) = (battle.State, battle.World.Get<Health>(walls.First));
        return new Outcome(
            state.battleWon.Value, wall.currentAmount / wall.startAmount, (float)battle.World.BattleTime,
            requests.All, requests.Green, state.battleReward.money + state.battleReward.moneyFromField,
            [.. state.failedTasks.Keys]);
    }
}
