/*
 * Checks which items defenders ask for, how many may ask at once and how long a request waits.
 * Several tests change the configuration before the battle starts, so that limits and durations
 * are known numbers. The helper Requests collects a sequence of requests from one archer,
 * fulfilling each by hand to get to the next.
 */
namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class RequestTests
{
    [Fact]
    public void Requests_are_drawn_by_their_chances_and_water_never_comes_twice()
    {
        var asked = Requests(new TestBattle(castle: 3, seed: 7), 300);

        // A second battle with the same seed must give the same 300 requests.
        Assert.Equal(asked, Requests(new TestBattle(castle: 3, seed: 7), 300));
        Assert.DoesNotContain("water water", string.Join(' ', asked));
        Assert.DoesNotContain("magic magic", string.Join(' ', asked));
        // All four kinds of items are requested, ammunition most often.
        var counts = asked.CountBy(kind => kind).OrderByDescending(kind => kind.Value).ToList();
        Assert.Equal("ammo", counts[0].Key);
        Assert.Equal(4, counts.Count);
        // Of 300 requests, each kind takes at least a tenth and at most half.
        Assert.All(counts, kind => Assert.InRange(kind.Value, 30, 150));
    }

    [Theory]
    [InlineData(7, "ammo ammo ammo ammo ammo ammo ammo ammo")]
    [InlineData(8, "aid")]
    public void First_aid_comes_with_its_wave_and_begins_it(int wave, string expected)
    {
        // First aid unlocks in wave 8. In wave 7, eight requests in a row are for ammunition; in
        // wave 8, the very first is for first aid.
        var battle = new TestBattle(wave, change: (main, _) => main["data"]["heal_unlock_level"] = 8);

        Assert.Equal(expected, string.Join(' ', Requests(battle, expected.Split(' ').Length)));
        // Until first aid is unlocked, defenders ask for nothing but ammunition.
        Assert.Equal(wave < 8, battle.World.Get<Probability>(battle.Only<WallUnit>()).ammo == 1);
    }

    [Theory]
    [InlineData(1, 1, 0)]
    [InlineData(1, 3, 1)]
    [InlineData(40, 1, 1)]
    [InlineData(40, 5, 3)]
    public void Only_so_many_defenders_ask_at_once(int wave, int defenders, int expected)
    {
        // The castle allows 3 requests at once. In wave 40, five defenders reach that limit, but
        // in wave 1 three defenders bring only one request, and a single one brings none.
        var battle = new TestBattle(wave, change: (main, _) =>
            main["collections"]["castles"][0]["max_requesting_units"] = 3);
        for (var i = 0; i < defenders; i++)
            battle.AddDefender(201 + i);

        // Waits until everybody's ammunition has run out: after 10 seconds, or 15 in the first wave.
        battle.Run(16);

        Filter units = battle.World.Filter<WallUnit>();
        var asking = 0;
        foreach (var unit in units)
            asking += battle.World.HasOpenRequest(unit) ? 1 : 0;
        Assert.Equal(expected, asking);
    }

    [Fact]
    public void A_request_waits_through_its_three_colours()
    {
        // The three numbers are the seconds of each colour, 9 in all. The limits are shares of the
        // time left: (3 + 2) / 9 when the first colour ends and 2 / 9 when the second does. The
        // ammo entry also sets the wait for first aid here.
        var battle = new TestBattle(change: (main, _) =>
            main["collections"]["castles"][0]["wait_item_timing"]["ammo"] = JSONNode.Parse("[4, 3, 2]"));
        var archer = battle.AddDefender(201);
        battle.World.Add<RequiresFirstAid>(archer);
        battle.World.Add<UpdateTiming>(archer);

        battle.Run();

        var limits = battle.World.Get<EfficiencyLimits>(archer);
        Assert.Equal(9, battle.World.Get<Timer>(battle.World.Get<PerformsAction>(archer).timerEntity).duration);
        Assert.Equal((5 / 9f, 2 / 9f), (limits.upperBound, limits.lowerBound));
    }

    /// <summary>The first requests of a single archer, if each is fulfilled at once.</summary>
    private static List<string> Requests(TestBattle battle, int count)
    {
        var archer = battle.AddDefender(201);
        // Very short attack durations make the archer ask again almost at once.
        battle.World.Set(archer, new WallUnit { minAttackDuration = 0.1f, maxAttackDuration = 0.1f });
        List<string> asked = [];
        while (asked.Count < count)
        {
            battle.Run();
            if (!battle.World.HasOpenRequest(archer))
                continue;
            asked.Add(
                battle.World.Has<RequiresAmmo>(archer) ? "ammo"
                : battle.World.Has<RequiresFirstAid>(archer) ? "aid"
                : battle.World.Has<RequiresWater>(archer) ? "water"
                : "magic");
            // Removes whichever request is open and ends the wait that belongs to it. If the
            // request stayed, the next step would count it a second time.
            battle.World.Del<RequiresAmmo>(archer);
            battle.World.Del<RequiresFirstAid>(archer);
            battle.World.Del<RequiresWater>(archer);
            battle.World.Del<RequiresMagicHeal>(archer);
            battle.World.EndAction(archer);
        }

        return asked;
    }
}
