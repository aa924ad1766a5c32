/*
 * Holds a loaded configuration against the rules that the game relies on and returns a sentence
 * for each breach. Faults makes one checker and runs its checks in turn, and they add to one
 * shared list, so a mistake in one record does not hide those in others. A check names its place
 * with In and states its rules through Must, which adds to the list only when a condition is
 * false. Texts are compared with the keys of the English text table, read once at the start.
 */
using Tarrowind.Bulwarth.Battle.View.Enemies;
using Tarrowind.Bulwarth.Configuration.Base;
using Tarrowind.Bulwarth.World.Artifact;
using Tarrowind.Bulwarth.World.FortuneWheel;

namespace Tarrowind.Bulwarth.Tests.Configuration;

/// <summary>
/// Lists the mistakes in a configuration that would break a battle or a screen, or make a text untrue.
/// </summary>
internal sealed class ConfigurationCheck
{
    /// <summary>
    /// Every Record gets this same list, so its order is that in which the checks run.
    /// </summary>
    private readonly List<string> faults = [];
    private readonly Data data;
    private readonly Collections all;
    private readonly HashSet<string> texts;

    private ConfigurationCheck(GameConfiguration config)
    {
        data = config.data;
        all = config.collections;
        // Only the first tab-separated column, the key, is kept, so a text's wording plays no part
        // in the checks.
        texts = [.. File.ReadLines(Path.Combine(Library.Folder, "texts", "english.tsv")).Select(line => line.Split('\t')[0])];
    }

    /// <summary>
    /// An empty result means that no rule was broken.
    /// </summary>
    public static IReadOnlyList<string> Faults(GameConfiguration config)
    {
        var check = new ConfigurationCheck(config);
        check.CheckIds();
        check.CheckLevels();
        check.CheckUnlocking();
        check.CheckCastles();
        check.CheckBoosters();
        check.CheckEnemies();
        check.CheckArtifacts();
        check.CheckFortune();
        check.CheckMines();
        check.CheckShop();
        check.CheckWaves();
        check.CheckOffers();
        return check.faults;
    }

    /// <summary>
    /// Castles, levels and waves may grow in number, as their own count sets the last id. The other
    /// ranges are fixed, except that there must be one gold mine per castle.
    /// </summary>
    private void CheckIds()
    {
        var castles = all.castles.Count;
        Ids("castles", all.castles, 1, castles);
        Ids("units", all.units, 1, 3);
        Ids("buildings", all.buildings, 101, 107);
        Ids("boosters", all.boosters, 0, 4);
        Ids("levels", all.levels, 1, all.levels.Count);
        Ids("upgrade_prices", all.upgradePrices, 1, 17);
        Ids("upgradeUnitsCriticalHit", all.UpgradeCriticalHitUnits, 12, 14);
        Ids("upgradeUnitsProbabilityCriticalHit", all.UpgradesProbabilityCriticalHitUnits, 15, 17);
        Ids("gold_mine", all.goldMines, 1, castles);
        Ids("waves", all.waves, 1, all.waves.Count);

        // The ids are compared as a sequence, so a gap, a duplicate or a wrong order is a fault:
        // 1, 3, 2 fails where 1 to 3 is expected. The boosters run from 0 to 4, which is a range
        // of 5.
        void Ids(string collection, IEnumerable<IBaseEntity> records, int first, int last) => In(collection)
            .Must(records.Select(record => record.Id).SequenceEqual(Enumerable.Range(first, last - first + 1)),
                "id", $"must run from {first} to {last}");
    }

    /// <summary>Everything that an upgrade improves needs a value for each level on sale.</summary>
    private void CheckLevels()
    {
        Check(In("wall"), "health", data.wall.health, UpgradeType.Wall);
        Check(In("tower"), "hps", data.tower.hps, UpgradeType.TowerHeal);
        Check(In("unit_common"), "additional_dps", data.unitsCommon.addDps, UpgradeType.AddUnitsDmg);
        // Unit ids double as UpgradeType numbers, as do those of both critical hit collections
        // below, so renumbering a record would compare it with the prices of another upgrade.
        foreach (var unit in all.units)
            Check(In("units", unit), "dps", unit.dps, (UpgradeType)unit.Id);
        foreach (var hit in all.UpgradeCriticalHitUnits)
            Check(In("upgradeUnitsCriticalHit", hit), "critical_hit", hit.criticalHitLvl, (UpgradeType)hit.Id);
        foreach (var hit in all.UpgradesProbabilityCriticalHitUnits)
        {
            var record = In("upgradeUnitsProbabilityCriticalHit", hit);
            Check(record, "probability_critical_hit", hit.probabilityCriticalHitLvl, (UpgradeType)hit.Id);
            // Both ends are allowed, so a hit may be impossible or certain at some level.
            record.Must(hit.probabilityCriticalHitLvl.SelectMany(castle => castle.values).All(value => value is >= 0 and <= 1),
                "probability_critical_hit", "must lie between 0 and 1");
        }

        foreach (var building in all.buildings)
        {
            // All buildings share the prices of the one Production upgrade, so each needs enough
            // times for the same number of steps.
            Check(In("buildings", building), "prod_time", building.productionTime, UpgradeType.Production);
            In("buildings", building).Must(building.coordinates.Length == all.castles.Count,
                "coordinates", "must have a row per castle");
        }

        foreach (var price in all.upgradePrices)
            In("upgrade_prices", price).Must(price.castles.Length == all.castles.Count, "prices", "must have a row per castle");

        // A price is paid for each step between levels, and the level before the first purchase
        // needs a value too. With 3 prices a castle therefore needs at least 4 values, and more
        // are accepted. Where no price row exists, steps is 0 and one value is enough.
        void Check(Record record, string field, CastleUpgradeValuesBase[] castles, UpgradeType upgrade)
        {
            record.Must(castles.Length == all.castles.Count, field, "must have a row per castle");
            for (var i = 0; i < castles.Length; i++)
            {
                // Castle ids start at 1 and rows at 0, so row i belongs to castle i + 1, as the
                // message says.
                var steps = all.upgradePrices.GetById((int)upgrade)?.castles.ElementAtOrDefault(i)?.prices.Length ?? 0;
                record.Must(castles[i].values.Length > steps, $"{field} of castle {i + 1}",
                    $"has {castles[i].values.Length} values for {steps + 1} levels of {upgrade}");
            }
        }
    }

    /// <summary>Defenders, first aid, boosters and the like must be unlocked in the order of their lessons.</summary>
    private void CheckUnlocking()
    {
        (string Field, int Wave)[] lessons =
        [
            ("units 1 unlock_level", Defender(1)),
            ("units 2 unlock_level", Defender(2)),
            ("mine unlock_level", data.mine.unlockLevel),
            ("units 3 unlock_level", Defender(3)),
            ("heal_unlock_level", data.healUnlockLevel),
            ("second_slot_wave", data.secondSlotUnlockWave),
            ("wall unlock_destroy_level", data.wall.unlockDestroyLevel),
            ("boosters 0 unlock_wave", Booster(BoosterType.SuperSpeed)),
            ("boosters 2 unlock_wave", Booster(BoosterType.SuperProduction)),
            ("boosters 1 unlock_wave", Booster(BoosterType.SuperDamage)),
            ("boosters 3 unlock_wave", Booster(BoosterType.MagicWand)),
            ("boosters 4 unlock_wave", Booster(BoosterType.Hurricane)),
        ];
        // Each lesson is paired with the next one, and the later is blamed. Equal waves fail as
        // well: with waves 2, 4, 4 the third is reported. A new lesson belongs at its place in the
        // list above, which for the boosters is not the order of their ids.
        foreach (var (before, after) in lessons.Zip(lessons.Skip(1)))
            In("data").Must(before.Wave < after.Wave, after.Field, $"must come after {before.Field}");

        var announcements = data.announcements;
        // Equal neighbours pass here, unlike in the lessons above.
        In("data").Must(announcements.SequenceEqual(announcements.Order()), "announcements", "must ascend");
        // Index 5 is the sixth announcement, and its value is one below the unlock level:
        // artifacts unlocked at 20 need 19 there. A list that is too short yields 0 instead of an
        // exception.
        In("data").Must(announcements.ElementAtOrDefault(5) == data.artifactsUnlockLevel - 1, "announcements",
            "must have the artifacts in the sixth place");
        // Texts are numbered from 1, and each announcement needs four, such as ANNOUNCE_ITEM_1,
        // ANNOUNCE_ITEM_DESC_1, ANNOUNCE_ITEM_READY_1 and ANNOUNCE_ITEM_TARGET_1.
        for (var i = 1; i <= announcements.Length; i++)
            foreach (var text in new[] { "", "DESC_", "READY_", "TARGET_" })
                MustBeText(In("data"), "announcements", $"ANNOUNCE_ITEM_{text}{i}");

        // The indexer is given the unit's id, 1 to 3, not a position counted from 0.
        int Defender(int kind) => all.units[kind].unlockLevel;

        int Booster(BoosterType booster) => all.boosters[(int)booster].unlockWave;
    }

    private void CheckCastles()
    {
        foreach (var castle in all.castles)
        {
            var record = In("castles", castle);
            var sum = castle.ammoRequestProb + castle.healRequestProb + castle.waterRequestProb + castle.magicHealRequestProb;
            // The small tolerance is needed because fractions such as 0.1 have no exact binary
            // form, so a correct set may miss 1 by a hair.
            record.Must(Math.Abs(sum - 1) < 0.001, "requires_…_prob", $"must add up to 1, not {sum}");
            // A probability of 0 means that nobody asks for water, so the castle can do without a
            // well.
            record.Must(castle.waterRequestProb == 0 || Has(BuildingType.Well), "requires_water_prob", "needs a well");
            record.Must(castle.magicHealRequestProb == 0 || Has(BuildingType.Obelisk),
                "requires_magic_heal_prob", "needs an obelisk");
            // The && binds tighter than the ||, so a castle with fires needs both a well and a
            // fire wave no earlier than the well's. The same wave for both is accepted.
            record.Must(!castle.hasFires || Has(BuildingType.Well) && castle.fireUnlockWave >= castle.wellUnlockWave,
                "has_fires", "needs an open well");
            record.Must(castle.maxRequestingUnits > 0, "max_requesting_units", "must be above 0");

            var waits = castle.reqItemTimings;
            foreach (var phases in new[] { waits.ammo, waits.water, waits.magicHeal })
                record.Must(phases.Length == 3 && phases.All(seconds => seconds > 0), "wait_item_timing",
                    "must have the seconds of green, yellow and red");

            // A building stays available in later castles: a well with castleToUnlock 2 counts for
            // castles 2, 3 and on, but not for 1.
            bool Has(BuildingType building) => all.buildings[(int)building].castleToUnlock <= castle.Id;
        }
    }

    private void CheckBoosters()
    {
        // The magic wand alone may have a multiplier of 0 or less.
        foreach (var booster in all.boosters)
            In("boosters", booster).Must(booster.multiplier > 0 || booster.Id == (int)BoosterType.MagicWand,
                "multiplier", "must be above 0");
        var hurricane = all.boosters[(int)BoosterType.Hurricane];
        // Damage is looked up by castle id, so adding a castle calls for an entry here too.
        In("boosters", hurricane).Must(all.castles.All(castle => hurricane.damageByCastle.ContainsKey(castle.Id)),
            "damage", "misses a castle");
    }

    /// <summary>
    /// An enemy that stops beyond the reach of every defender cannot be beaten, and one without a figure cannot be seen.
    /// </summary>
    private void CheckEnemies()
    {
        // The defender with the smallest radius sets the limit for all enemies. If it is 6, an
        // enemy with 6 already fails, as the comparison is strict.
        var shortest = all.units.Min(unit => unit.attackRadius);
        foreach (var enemy in all.enemies)
        {
            var record = In("enemies", enemy);
            record.Must(enemy.attackRadius < shortest,
                "attack_radius", $"must be below {shortest}, the shortest of the defenders");
            record.Must(enemy.positionDeviation <= enemy.attackRadius, "position_deviation", "must not exceed attack_radius");
            record.Must(enemy.moveSpeed > 0, "move_speed", "must be above 0");
            record.Must(CreateEnemyViewSystem.Looks.ContainsKey(enemy.Id), "id", "has no figure in CreateEnemyViewSystem");
        }
    }

    private void CheckArtifacts()
    {
        foreach (var artifact in all.artifacts)
        {
            var record = In("artifacts", artifact);
            // A number read into an enum need not match a named value, so this has to be tested.
            record.Must(Enum.IsDefined(artifact.slotType), "slot_type", "is unknown");
            record.Must(artifact.kind is 1 or 2, "kind", "must be 1 or 2");
            // An artifact without stats passes, as All holds for an empty list.
            record.Must(artifact.stats.All(stat => all.artifactStats.GetById(stat) != null), "stats", "names no artifact_stats");
        }

        foreach (var stat in all.artifactStats)
            In("artifact_stats", stat).Must(Enum.IsDefined(stat.statType) && stat.power > 0,
                "type, power", "must be known and above 0");

        // These two stats shorten a time by some seconds. Even the best artifacts must not reduce it to nothing.
        var productionTimes = all.buildings.SelectMany(building => building.productionTime);
        // The shortest time of any building, castle and level is the one that artifacts could use
        // up first.
        MustLeaveTime(StatType.ProductionTime, productionTimes.Min(castle => castle.values.Min()));
        // Full health divided by the highest healing rate gives the quickest complete repair: 600
        // health at 50 per second take 12 s.
        MustLeaveTime(StatType.TowerHeal, data.tower.health / data.tower.hps.Max(castle => castle.values.Max()));

        // One artifact per slot is counted, the best for this stat, and the slots are added up. If
        // helmets take off 1 s or 3 s and the best of another slot 2 s, best is 5 s, and the
        // shortest time must be longer than that. Unknown stat ids are skipped here, since the
        // loop over the artifacts has reported them.
        void MustLeaveTime(StatType type, float shortest)
        {
            var best = all.artifacts.GroupBy(artifact => artifact.slotType).Sum(slot => slot.Max(artifact =>
                artifact.stats.Select(all.artifactStats.GetById).Where(stat => stat?.statType == type).Sum(stat => stat!.power)));
            In("artifact_stats").Must(best < shortest, "power", $"takes up to {best} s of {type} off {shortest} s");
        }
    }

    private void CheckFortune()
    {
        var wheel = In("fortune_wheel");
        // The interval must divide 10. An interval of 3, for example, would give waves 9 and 12
        // and pass over the tenth.
        wheel.Must(data.fortune.wavesInterval is 1 or 2 or 5 or 10, "waves_interval", "must bring a spin for the tenth wave");
        wheel.Must(data.fortune.firstOutcomes.All(id => all.outcomes.GetById(id) != null),
            "first_outcomes", "names no fortune_outcomes");
        In("fortune_outcomes").Must(all.outcomes.Count == 10, "id", "must be ten");
        In("artifacts").Must(all.artifacts.GetById(FortuneManager.FirstArtifactId)?.slotType == ArtifactSlotType.Helmet, "id",
            "must have a helmet as 8: it is everybody's first artifact, and their screen opens on the helmets");
        foreach (var outcome in all.outcomes)
        {
            var record = In("fortune_outcomes", outcome);
            var reward = outcome.reward;
            // Conditions of the form "not this type, or the rule holds" bind only the named type.
            // Here other rewards pass whatever their rarity, while an artifact reward needs at
            // least one artifact of its rarity to draw from.
            record.Must(reward.type != FortuneRewardBase.TypeReward.Artifact
                || all.artifacts.Any(artifact => artifact.rarity == reward.artifactRarity), "rarity", "is that of no artifact");
            record.Must(reward.type != FortuneRewardBase.TypeReward.ExtraSpin || outcome.rerespinProb == 0,
                "rerespin_p", "must be 0, or spins never end");
        }
    }

    private void CheckMines()
    {
        foreach (var mine in all.goldMines)
        {
            var record = In("gold_mine", mine);
            record.Must(mine.initCapacity >= 1000, "init_capacity", "must hold the 1000 of the first lesson");
            record.Must(mine.initSecondToFill > 0, "init_second_to_fill", "must be above 0");
            // Both lists need an entry, as capacity and filling time are separate lists of steps.
            record.Must(mine.capacities.Length > 0 && mine.secondToFills.Length > 0,
                "capacity, second_to_fill", "must have a step to buy");
        }
    }

    private void CheckShop()
    {
        // The loop variable hides the field of the same name, so within this loop data is the shop
        // item's record.
        foreach (var data in all.shopItems)
        {
            var record = In("shop_items", data);
            var item = new ShopItem(data);
            // Either a price in crystals is enough, or the item needs both a store name and a
            // price to display.
            record.Must(item.crystalsPrice > 0 || item.IapName != "" && item.LocalizedPrice != "",
                "iap, default_price", "must say what it costs");
            record.Must(item.type != TypeShopItem.GoldPack || item.factor > 0, "gold_factor", "must be above 0");
            // The profit is a fraction here, such as 0.25, whereas CheckOffers expects a
            // percentage, such as 25.
            record.Must(item.profit is >= 0 and < 1, "profit", "must be a share below 1");
        }
    }

    private void CheckWaves()
    {
        foreach (var wave in all.waves)
        {
            var record = In("waves", wave);
            foreach (var set in wave.sets)
            {
                record.Must(set.time >= 0 && set.units.Count > 0, $"sets {set.index}", "must have somebody come some time");
                // The enemy's id is the key to its amount, health and dps alike, so an enemy added
                // to a set needs all three. Health and dps are read only if the amount is above 0.
                foreach (var (enemy, amount) in set.units)
                {
                    record.Must(all.enemies.GetById(enemy) != null, $"sets {set.index} id", $"names no enemy {enemy}");
                    record.Must(amount > 0 && set.health[enemy] > 0 && set.dps[enemy] > 0,
                        $"sets {set.index} {enemy}", "must be above 0");
                }
            }

            // The comparison works both ways: a wave with a boss must be listed, and a listed wave
            // must have one. An enemy id that is unknown counts as no boss.
            var hasBoss = wave.sets.Any(set => set.units.Keys.Any(enemy => all.enemies.GetById(enemy)?.isBoss == true));
            In("data").Must(hasBoss == data.bossWaves.Contains(wave.Id), "boss_waves", $"is wrong about wave {wave.Id}");
            CheckTasks(record, wave);
        }
    }

    /// <summary>Every task must be possible, as a failed one loses the wave.</summary>
    private void CheckTasks(Record record, WaveBase wave)
    {
        var tasks = wave.tasks;
        var enemies = wave.sets.Sum(set => set.units.Values.Sum());
        var castlesWithout = all.castles.Where(castle => castle.Id <= data.killTrophy.unlockCastle);
        // Each castle up to and including the one that unlocks trophies adds its unlockLevel less
        // one. Two such castles with unlock levels 1 and 21 add 0 and 20, so wave 21 is the first
        // that may ask for trophies.
        var wavesWithout = castlesWithout.Sum(castle => castle.unlockLevel - 1);
        record.Must(!tasks.HasSomething || wave.Id > 10, "tasks", "must wait until the player knows the game");
        // Coins and trophies are counted together, with two enemies for each one asked: 5 coins
        // and 3 trophies need at least 16 enemies in the whole wave.
        record.Must(enemies >= 2 * (tasks.takeCoinsCount + tasks.takeTrophyCount),
            "tasks", "ask for more than the enemies bring");
        // Gold may be asked for in the very wave that unlocks it. The second hand and the repairs
        // below must wait for the wave after theirs.
        record.Must(tasks.takeCoinsCount == 0 || wave.Id >= data.killGold.unlockLevel,
            "take_coins_count", "comes before there is gold");
        record.Must(tasks.takeTrophyCount == 0 || wave.Id > wavesWithout, "take_trophy_count", "comes before there are trophies");
        record.Must(!tasks.useOneHand || wave.Id > data.secondSlotUnlockWave, "use_one_hand", "comes before there are two");
        record.Must(tasks.repairTowersTime == 0 || wave.Id > data.wall.unlockDestroyLevel,
            "repair_towers_time", "comes before towers break");
    }

    private void CheckOffers()
    {
        foreach (var offer in all.offersBases)
        {
            var record = In("offers", offer);
            MustBeText(record, "name", offer.name);
            MustBeText(record, "desc", offer.description);
            record.Must(offer.Id > 0 && offer.time > 0, "id, time", "must be above 0");
            record.Must(offer.profit is >= 0 and < 100, "profit", "must be a percentage below 100");
            record.Must(offer.type != OfferType.SubByCrystals || offer.crytalsPrice > 0, "crytals_price", "must be above 0");
            // An alternative_offer of 0 or less means that there is none, so only a positive id
            // has to exist.
            record.Must(offer.alternativeOffer <= 0 || all.offersBases.GetById(offer.alternativeOffer) != null,
                "alternative_offer", "is none");
            // Rewards depend on the type of user, and one for type 0 is compulsory whichever
            // others there are.
            record.Must(offer.rewardBaseArray.Any(reward => reward.userType == 0), "reward", "must have one for user_type 0");
            foreach (var reward in offer.rewardBaseArray)
            {
                // Offers paid in crystals need no store item. For others the reward's offerIap
                // must equal the title of an entry whose iap is filled in, so a matching title
                // alone is not enough.
                record.Must(offer.type == OfferType.SubByCrystals || all.offerIapsBases.Any(item =>
                    item.json["iap_title"].Text == reward.offerIap && item.json["iap"].TextOr("") != ""),
                    "offer_iap", "is nothing that the store sells");
                record.Must(reward.artifacts.All(artifact => all.artifacts.GetById(artifact.id) != null),
                    "artifact_list", "names no artifact");
                // An id of 0 is valid here, as the boosters are numbered from 0.
                record.Must(reward.boosters.All(booster => all.boosters.GetById(booster.id) != null),
                    "booster_list", "names no booster");
            }
        }
    }

    /// <summary>
    /// Keys must match exactly, including upper and lower case.
    /// </summary>
    private void MustBeText(Record record, string field, string key) =>
        record.Must(texts.Contains(key), field, $"names no text {key}");

    /// <summary>
    /// Without a record the place is the collection alone, for rules about all of it or about
    /// general data; with one it reads like "castles 2".
    /// </summary>
    private Record In(string collection, IBaseEntity? record = null) =>
        new(faults, record == null ? collection : $"{collection} {record.Id}");

    /// <summary>A record of the configuration files. Its mistakes are added to <paramref name="faults"/>.</summary>
    private readonly struct Record(List<string> faults, string place)
    {
        /// <summary>
        /// The parts are joined into a sentence such as "castles 2 max_requesting_units must be
        /// above 0", so a fault has to read on from the field. Callers build the message even when
        /// the rule holds, so it must be computable in that case too.
        /// </summary>
        public void Must(bool hold, string field, string fault)
        {
            if (!hold)
                faults.Add($"{place} {field} {fault}");
        }
    }
}
