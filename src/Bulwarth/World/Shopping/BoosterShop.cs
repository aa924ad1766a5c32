namespace Tarrowind.Bulwarth.World.Shopping;

/// <summary>Sells boosters, and knows which of the lasting ones the player may take into the coming battle.</summary>
public sealed class BoosterShop(
    GameConfiguration config, BattleSaveState save, ShoppingManager shopping, AnalyticsManager analytics)
{
    /// <summary>The boosters that last a whole battle, in the order in which the player gets to know them.</summary>
    public static IReadOnlyList<BoosterType> Permanent { get; } =
        [BoosterType.SuperSpeed, BoosterType.SuperProduction, BoosterType.SuperDamage];

    /// <summary>The boosters that work at once, in the middle of a battle.</summary>
    public static IReadOnlyList<BoosterType> Instant { get; } = [BoosterType.MagicWand, BoosterType.Hurricane];

    /// <summary>In crystals.</summary>
    public double Price(BoosterType booster) => config.Booster(booster).crystalPrice;

    public int UnlockWave(BoosterType booster) => config.Booster(booster).unlockWave;

    public int Stock(BoosterType booster) => save.GetBoosterAmount(booster);

    /// <summary>The first wave, from the coming one on, into which the player can take it.</summary>
    public int OpeningWave(BoosterType booster)
    {
        // An owned one does not wait for its own wave. But where another one is introduced, those after that stay behind.
        var wave = Stock(booster) > 0 ? save.Wave : Math.Max(save.Wave, UnlockWave(booster));
        while (Permanent.TakeWhile(other => other != booster).Any(earlier => UnlockWave(earlier) == wave))
            wave++;
        return wave;
    }

    public bool IsOpen(BoosterType booster) => OpeningWave(booster) == save.Wave;

    /// <returns>Whether the player has one more now. If not, nothing has changed.</returns>
    public bool Buy(BoosterType booster)
    {
        if (!shopping.SpendCrystals(Price(booster)))
            return false;
        save.IncrementBooster(booster, 1);
        analytics.BuyBoosters((int)booster);
        shopping.Save();
        return true;
    }

    /// <summary>In the wave that introduces a booster the player never stands without one.</summary>
    public void GiveFirst(BoosterType booster)
    {
        if (save.Wave == UnlockWave(booster) && Stock(booster) == 0)
            save.IncrementBooster(booster, 1);
    }
}
