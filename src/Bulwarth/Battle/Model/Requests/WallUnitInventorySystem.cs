/*
 * Turns a finished supply action into an open request. Run first makes sure that the defender has
 * a Probability, then CheckInventory either prolongs his supplies or lets MakeRequest draw an item
 * by its chances. A successful request adds a Requires component, which a SupplySystem later
 * removes, and UpdateTiming, which makes WallUnitTimingSystem start the wait. The RequiredHeal,
 * RequiredWater and RequiredMagicHeal marks remember the last request, and the chances kept on the
 * defender shift with each one.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>
/// Lets a defender whose supplies have run out ask for an item. It's drawn at random, with chances that depend on his earlier
/// requests.
/// </summary>
public sealed class WallUnitInventorySystem(
    BattleWorld world,
    GameConfiguration config,
    IBattleSaveState saveState,
    ArtifactManager artifacts,
    IRandomizer random) : ISystem
{
    private const int MaxFirstAidRequests = 2;

    private readonly Filter units = world.UnitsAtPost().Without<Dead>();

    private readonly Filter requiresAmmo = world.Filter<WallUnit>().With<RequiresAmmo>().Without<Dead>();
    private readonly Filter requiresFirstAid = world.Filter<WallUnit>().With<RequiresFirstAid>().Without<Dead>();
    private readonly Filter requiresWater = world.Filter<WallUnit>().With<RequiresWater>().Without<Dead>();
    private readonly Filter requiresMagicHeal = world.Filter<WallUnit>().With<RequiresMagicHeal>().Without<Dead>();
    private readonly Filter totalUnits = world.Filter<WallUnit>();
    private readonly Filter commandants = world.Filter<Commandant>().With<StandOnPlatform>();

    private bool IsHealUnlocked => saveState.Wave >= config.data.healUnlockLevel;

    private CastleBase Castle => config.Castle(saveState);

    public void Run()
    {
        foreach (var unit in units)
        {
            if (world.HasOpenRequest(unit))
                continue;
            // Must come first, because MakeRequest reads the Probability that is added here.
            CheckInitProbability(unit);
            CheckInventory(unit);
        }
    }

    private void CheckInitProbability(Entity unit)
    {
        if (world.Has<Probability>(unit))
            return;
        ref var chance = ref world.Add<Probability>(unit);
        // The wave that introduces first aid begins with a request for it.
        if (saveState.Wave == config.data.healUnlockLevel && totalUnits.Count <= 1)
            chance.heal = 1;
        else
            RestoreProbabilities(ref chance);
    }

    private void CheckInventory(Entity unit)
    {
        if (!world.HasFinishedAction(unit))
            return;
        if (!IsRequestPermitted())
        {
            // Too many defenders are waiting already, so this one's supplies last a while longer.
            world.EndAction(unit);
            return;
        }

        // A refused request is drawn again in the next tick.
        if (!MakeRequest(unit))
            return;
        // From here on the request is open, so Run skips this defender until it has been served.
        CheckCommandant(unit);
        world.Add<UpdateTiming>(unit);
        // The mark belongs to the previous delivery, and the new request hasn't been served yet.
        world.Del<GotWithoutDelay>(unit);
    }

    private bool IsRequestPermitted()
    {
        var open = requiresAmmo.Count + requiresFirstAid.Count + requiresWater.Count + requiresMagicHeal.Count;
        // At level 0 only one request may be open at a time, and only while at least two living
        // defenders are at their posts. Later the castle sets the limit: with 3 allowed, a third
        // request may join two open ones, but not a fourth.
        return saveState.Level == 0 ? open == 0 && units.Count > 1 : open < Castle.maxRequestingUnits;
    }

    private bool MakeRequest(Entity unit)
    {
        ref var chance = ref world.Get<Probability>(unit);
        // The chances are laid end to end and the draw falls into one of them. With ammo 0.5, heal
        // 0.3 and water 0.2, a draw of 0.6 leaves 0.1 after ammo and -0.2 after heal, so first aid
        // is requested. A draw beyond the sum of the chances requests nothing.
        var drawn = random.Range(0f, 1f);
        if ((drawn -= chance.ammo) < 0)
            return RequestAmmo(unit, ref chance);
        if ((drawn -= chance.heal) < 0)
            return RequestHeal(unit, ref chance);
        if ((drawn -= chance.water) < 0)
            return RequestOnce<RequiresWater, RequiredWater>(unit, ref chance);
        return drawn < chance.magicHeal && RequestOnce<RequiresMagicHeal, RequiredMagicHeal>(unit, ref chance);
    }

    private bool RequestAmmo(Entity unit, ref Probability chance)
    {
        world.Set(unit, new RequiresAmmo { type = InventoryActions.GetAmmoType(world.Get<UnitType>(unit).type) });
        ForgetLastRequest(unit);
        if (saveState.Level < 2 || !IsHealUnlocked)
            return true;

        // Half of the chance of ammunition goes to the other items, except those that have no chance at all.
        chance.ammo /= 2;
        // The sum of the chances stays the same. From ammo 0.6, heal 0.2, water 0.2 and no magic,
        // ammo drops to 0.3 and the share is 0.3 / 2 = 0.15, which gives 0.15, 0.35 and 0.35.
        // Repeated ammunition requests thus make the other items ever more likely.
        var share = chance.ammo / (1 + (chance.water > 0 ? 1 : 0) + (chance.magicHeal > 0 ? 1 : 0));
        chance.heal += share;
        chance.water += chance.water > 0 ? share : 0;
        chance.magicHeal += chance.magicHeal > 0 ? share : 0;
        return true;
    }

    private bool RequestHeal(Entity unit, ref Probability chance)
    {
        // The limit counts all living defenders who wait for first aid, not just this one.
        if (requiresFirstAid.Count >= MaxFirstAidRequests)
            return false;
        RestoreProbabilities(ref chance);
        // Read before ForgetLastRequest deletes the mark. After two first aid requests in a row,
        // water has no chance until the chances are next restored.
        if (world.Has<RequiredHeal>(unit))
        {
            chance.ammo += chance.water;
            chance.water = 0;
        }

        world.Add<RequiresFirstAid>(unit);
        ForgetLastRequest(unit);
        world.Add<RequiredHeal>(unit);
        return true;
    }

    /// <summary>Asks for water or magic, but never for the same one twice in a row.</summary>
    private bool RequestOnce<TRequest, TLastRequest>(Entity unit, ref Probability chance)
        where TRequest : struct where TLastRequest : struct
    {
        if (world.Has<TLastRequest>(unit))
            return false;
        RestoreProbabilities(ref chance);
        world.Add<TRequest>(unit);
        // The old marks must go before the new one is added, or the new one would be deleted with
        // them.
        ForgetLastRequest(unit);
        world.Add<TLastRequest>(unit);
        return true;
    }

    private void ForgetLastRequest(Entity unit)
    {
        world.Del<RequiredHeal>(unit);
        world.Del<RequiredWater>(unit);
        world.Del<RequiredMagicHeal>(unit);
    }

    private void RestoreProbabilities(ref Probability chance)
    {
        // Until first aid is unlocked, ammunition is the only item that can be drawn.
        if (!IsHealUnlocked)
        {
            chance = new Probability { ammo = 1 };
            return;
        }

        chance.ammo = Castle.ammoRequestProb;
        chance.heal = Castle.healRequestProb;
        chance.water = saveState.HasReached(Castle.wellUnlockWave) ? Castle.waterRequestProb : 0;
        // Artifacts lower this chance: 0.2 with a value of 0.25 becomes 0.15. The other chances
        // don't make up for it.
        chance.magicHeal = Castle.magicHealRequestProb * (1 - artifacts.GetValueForStat(StatType.MagicHealRequest));
    }

    /// <summary>Prevents the wrong-item hint if the commandant was already there when the defender asked.</summary>
    private void CheckCommandant(Entity unit)
    {
        foreach (var commandant in commandants)
            if (world.Get<StandOnPlatform>(commandant).platformId == world.Get<AssignedToPlatform>(unit).platformId)
                world.Add<NoRequests>(commandant);
    }
}
