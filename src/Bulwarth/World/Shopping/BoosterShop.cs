namespace Tarrowind.Bulwarth.World.Shopping;

/// <summary>Sells boosters, and decides which permanent ones the player may take into the next battle.</summary>
public sealed class BoosterShop(
    GameConfiguration config, BattleSaveState save, ShoppingManager shopping, AnalyticsManager analytics)
{
    /// <summary>The boosters that last a whole battle, in the order they are introduced.</summary>
    public static IReadOnlyList<BoosterType> Permanent { get; } =
        [BoosterType.SuperSpeed, BoosterType.SuperProduction, BoosterType.SuperDamage];

    /// <summary>The boosters that the player uses during a battle.</summary>
    public static IReadOnlyList<BoosterType> Instant { get; } = [BoosterType.MagicWand, BoosterType.Hurricane];

    /// <summary>In crystals.</summary>
    public double Price(BoosterType booster) => config.Booster(booster).crystalPrice;

    public int UnlockWave(BoosterType booster) => config.Booster(booster).unlockWave;

    public int Stock(BoosterType booster) => save.GetBoosterAmount(booster);

    /// <summary>The next wave into which the player can take this booster.</summary>
    public int OpeningWave(BoosterType booster)
    {
        // A booster in stock can be taken before its unlock wave. A wave that introduces a permanent booster excludes later ones.
        var wave = Stock(booster) > 0 ? save.Wave : Math.Max(save.Wave, UnlockWave(booster));
        while (Permanent.TakeWhile(other => other != booster).Any(earlier => UnlockWave(earlier) == wave))
            wave++;
        return wave;
    }

    public bool IsOpen(BoosterType booster) => OpeningWave(booster) == save.Wave;

    /// <returns>Whether the booster was bought. If not, nothing has changed.</returns>
    public bool Buy(BoosterType booster)
    {
        if (!shopping.SpendCrystals(Price(booster)))
            return false;
        save.IncrementBooster(booster, 1);
        analytics.BuyBoosters((int)booster);
        shopping.Save();
        return true;
    }

    /// <summary>Gives the player a booster in the wave that introduces it, if they have none.</summary>
    public void GiveFirst(BoosterType booster)
    {
        if (save.Wave == UnlockWave(booster) && Stock(booster) == 0)
            save.IncrementBooster(booster, 1);
    }
}
