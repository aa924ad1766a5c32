using Tarrowind.Bulwarth.World.Randomizers;

namespace Tarrowind.Balance;

/// <summary>Simulates a player's whole game. They repeat lost waves, and spend what they earn in battles and in town.</summary>
public static class Career
{
    /// <summary>Time in town between two battles.</summary>
    public const int SecondsInTown = 30;

    /// <summary>Defeats in a row after which a player gives up.</summary>
    private const int MostDefeats = 10;

    private const int SecondsInDay = 24 * 60 * 60;

    /// <returns>The battles, by wave.</returns>
    public static ILookup<int, Outcome> Play(GameConfiguration config, Skill skill, Habits habits, int seed)
    {
        var now = 0L;
        var chance = new Random(seed);
        var world = new WorldManagers(config, totalTime: () => now, random: new Randomizer(seed));
        List<(int Wave, Outcome Outcome)> battles = [];
        for (var defeats = 0; defeats < MostDefeats && world.Battles.Level < config.collections.waves.Count;)
        {
            TownVisit.Make(world, skill, habits, chance);
            var wave = world.Battles.Wave;
            var boosters = skill.TakesBoosters ? TownVisit.ChooseBoosters(world, takesAll: !skill.Plans || defeats > 0) : [];
            var takesBonus = habits.WatchesAds || wave <= config.data.noAdsWaves;
            var outcome = Match.Play(world, skill, chance.Next(), takesBonus, boosters);
            battles.Add((wave, outcome));
            defeats = outcome.IsWon ? 0 : defeats + 1;
            now += battles.Count % habits.BattlesPerDay == 0 ? SecondsInDay : (long)outcome.Seconds + SecondsInTown;
        }

        return battles.ToLookup(static battle => battle.Wave, static battle => battle.Outcome);
    }
}
