/*
 * Makes the choices of a simulated player in town. Make runs one visit in a fixed order: castle,
 * wheel, artifacts, mine and upgrades, and each step acts on the state that the previous ones
 * left. ChooseBoosters is a call of its own, which reads the current wave to pick what goes into
 * the battle.
 */
using Tarrowind.Bulwarth.World.Artifact;
using Tarrowind.Bulwarth.World.Mining;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Bulwarth.World.Upgrading;

namespace Tarrowind.Balance;

/// <summary>What a player does between two battles: map, wheel, artifacts, mine and upgrades.</summary>
internal static class TownVisit
{
    public static void Make(WorldManagers world, Skill skill, Habits habits, Random chance)
    {
        // Comes first, since the mine visit below uses the castle that is current by then.
        if (IsDoneHere(world, habits))
            world.Battles.MoveOn(world.Config);
        while (world.Fortune.IsOpen && world.Fortune.SpinForFree())
            world.Fortune.ApplyReward();
        world.Fortune.ResetOutcomes();
        if (world.Battles.Wave >= world.Config.data.artifactsUnlockLevel)
            WearTheRarest(world);
        if (world.Mines.IsOpen)
            VisitMine(world.Mines, world.Battles.Castle, habits);
        if (skill.Plans)
            Journey.BuyCheapestFirst(world.UpgradeShop);
        else
            BuyAtRandom(world.UpgradeShop, chance);
    }

    /// <summary>Chooses the boosters for the next battle: all that are in stock, or only one that this wave introduces.</summary>
    public static BoosterType[] ChooseBoosters(WorldManagers world, bool takesAll)
    {
        var shop = world.Boosters;
        var wave = world.Battles.Wave;
        // Runs for each booster before any stock is read, so the choice below sees what this call
        // has given.
        foreach (var booster in BoosterShop.Permanent)
            shop.GiveFirst(booster);
        return
        [
            .. BoosterShop.Permanent.Where(booster =>
                shop.IsOpen(booster) && shop.Stock(booster) > 0 && (takesAll || shop.UnlockWave(booster) == wave)),
        ];
    }

    /// <summary>
    /// False at the last castle, where no next id is found. With an unlockLevel of 20 and 3
    /// VictoriesInOldCastle, the player moves once 23 is reached.
    /// </summary>
    private static bool IsDoneHere(WorldManagers world, Habits habits) =>
        world.Config.collections.castles.GetById(world.Battles.Castle + 1) is { } next
        && world.Battles.HasReached(next.unlockLevel + habits.VictoriesInOldCastle);

    private static void BuyAtRandom(UpgradeShop shop, Random chance)
    {
        // The list is built anew after each purchase, as that can change what is open or
        // affordable. An empty list doesn't match the pattern and ends the loop for this currency.
        foreach (var currency in Enum.GetValues<Currency>())
            while (Journey.Upgrades.Where(one => shop.IsOpen(one) && shop.CanPay(one, currency)).ToArray() is [_, ..] affordable)
                shop.Buy(affordable[chance.Next(affordable.Length)], currency);
    }

    private static void WearTheRarest(WorldManagers world)
    {
        // The pattern skips a slot for which nothing is owned.
        foreach (var slot in Enum.GetValues<ArtifactSlotType>())
            if (world.Artifacts.OwnedFor(slot).MaxBy(static artifact => artifact.rarity) is { } rarest)
                world.Artifacts.InstallArtifact(rarest);
    }

    private static void VisitMine(GoldMines mines, int castle, Habits habits)
    {
        // Takes from the mine even if the player's habits leave it unimproved.
        mines.Take(castle, 1);
        if (!habits.ImprovesMine)
            return;
        foreach (var upgrade in GoldMines.Upgrades)
            mines.Buy(castle, upgrade);
    }
}
