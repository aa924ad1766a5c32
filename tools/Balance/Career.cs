namespace Tarrowind.Balance;

/// <summary>A player's whole game. He plays each wave until he has won it, and spends what it brings.</summary>
public static class Career
{
    /// <summary>Whoever has lost so often in a row gives up.</summary>
    private const int MostDefeats = 10;

    /// <returns>His battles, by wave.</returns>
    public static ILookup<int, Outcome> Play(GameConfiguration config, Skill skill, int seed)
    {
        var journey = new Journey(1, config, seed);
        var (player, chance) = (journey.Player, new Random(seed));
        List<(int Wave, Outcome Outcome)> battles = [];
        for (var defeats = 0; defeats < MostDefeats && player.Battles.Level < config.collections.waves.Count;)
        {
            journey.BuyUpgrades();
            var wave = player.Battles.Level + 1;
            var outcome = Match.Play(player, skill, chance.Next());
            battles.Add((wave, outcome));
            player.Battles.MoveOn(config);
            defeats = outcome.IsWon ? 0 : defeats + 1;
        }

        return battles.ToLookup(static battle => battle.Wave, static battle => battle.Outcome);
    }
}
