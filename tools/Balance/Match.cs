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

    /// <summary>A battle that is not won by then never will be.</summary>
    private const float LongestSeconds = 400;

    /// <summary>With less of the wall left the player reaches for a booster, and for another after so many seconds.</summary>
    private const float WorryingWall = 0.3f, SecondsBetweenRescues = 8;

    private static readonly BoosterType[] rescues = [BoosterType.Hurricane, BoosterType.MagicWand];

    public static Outcome Play(GameConfiguration config, int wave, Skill skill, int seed) =>
        Play(Prepare(config, wave, seed), skill, seed);

    /// <summary>A player who has come to that wave by battles alone, and has spent what they brought.</summary>
    /// <param name="moreUpgrades">Steps that the player has bought besides those that they can be expected to have.</param>
    /// <param name="oldCastle">The player has gone back there, and buys what it still sells. 0 when they have not.</param>
    public static WorldManagers Prepare(GameConfiguration config, int wave, int seed = 1, int moreUpgrades = 0, int oldCastle = 0)
    {
        var journey = new Journey(wave, config, seed);
        if (oldCastle > 0)
            journey.Player.Battles.Castle = oldCastle;
        journey.BuyUpgrades(moreUpgrades);
        return journey.Player;
    }

    /// <param name="world">It is paid the reward, and loses the boosters that are used.</param>
    /// <param name="seed">For what the player's hands do.</param>
    /// <param name="boosters">Taken along for the whole battle.</param>
    public static Outcome Play(WorldManagers world, Skill skill, int seed, bool takesBonus = true, params BoosterType[] boosters)
    {
        var battle = new UnwatchedBattle(world, boosters);
        var player = new Player(battle.World, skill, new Random(seed));
        var requests = new RequestCount(battle.World);
        Filter walls = battle.World.Filter<Wall>();
        var nextRescue = 0d;
        while (!battle.IsOver && battle.World.BattleTime < LongestSeconds)
        {
            player.Play(Frame);
            if (skill is { Errands: > 0, TakesBoosters: true } && battle.World.BattleTime >= nextRescue
                && WallLeft() < WorryingWall && Array.Exists(rescues, battle.Manager.UseBooster))
                nextRescue = battle.World.BattleTime + SecondsBetweenRescues;
            battle.Manager.OnTick(Frame);
            requests.Update();
        }

        if (takesBonus)
            battle.Manager.TakeBonus();
        var state = battle.State;
        return new Outcome(
            state.battleWon.Value, WallLeft(), (float)battle.World.BattleTime,
            requests.All, requests.Green, state.battleReward.money + state.battleReward.moneyFromField,
            [.. state.failedTasks.Keys]);

        float WallLeft()
        {
            var wall = battle.World.Get<Health>(walls.First);
            return wall.currentAmount / wall.startAmount;
        }
    }
}
