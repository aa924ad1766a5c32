namespace Tarrowind.Balance;

/// <summary>How a wave ended.</summary>
/// <param name="Wall">The share of the wall that was left.</param>
/// <param name="Requests">Number of things that defenders asked for.</param>
/// <param name="Green">Requests served while their timer was still green.</param>
/// <param name="Gold">From the reward and from the battlefield.</param>
/// <param name="FailedTasks">The tasks that lost the battle.</param>
public sealed record Outcome(
    bool IsWon, float Wall, float Seconds, int Requests, int Green, double Gold, IReadOnlyList<TaskType> FailedTasks);

/// <summary>Plays one wave to its end, without drawing it.</summary>
public static class Match
{
    private const float Frame = 1 / 30f;

    /// <summary>A battle that isn't won after this many seconds counts as lost.</summary>
    private const float LongestSeconds = 400;

    /// <summary>Below this share of the wall's health the player uses boosters, with this many seconds between them.</summary>
    private const float WorryingWall = 0.3f, SecondsBetweenRescues = 8;

    private static readonly BoosterType[] rescues = [BoosterType.Hurricane, BoosterType.MagicWand];

    public static Outcome Play(GameConfiguration config, int wave, Skill skill, int seed) =>
        Play(Prepare(config, wave, seed), skill, seed);

    /// <summary>Creates a player who has come to this wave, and has spent the income from battles on upgrades.</summary>
    /// <param name="moreUpgrades">Extra upgrades, beyond those that such a player has bought.</param>
    /// <param name="oldCastle">
    /// An earlier castle to which the player returns, to buy the upgrades still sold there; 0 for none.
    /// </param>
    public static WorldManagers Prepare(GameConfiguration config, int wave, int seed = 1, int moreUpgrades = 0, int oldCastle = 0)
    {
        var journey = new Journey(wave, config, seed);
        if (oldCastle > 0)
            journey.Player.Battles.Castle = oldCastle;
        journey.BuyUpgrades(moreUpgrades);
        return journey.Player;
    }

    /// <param name="world">Receives the reward, and loses the boosters that are used.</param>
    /// <param name="seed">For the player's timing.</param>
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
