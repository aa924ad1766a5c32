namespace Tarrowind.Bulwarth.Configuration;

/// <summary>One-off settings. A level here is the number of the wave to be played.</summary>
public sealed class Data(ConfigNode json)
{
    public readonly int artifactsUnlockLevel = json["artifacts_unlock_level"].Int();
    public readonly int clansUnlockLevel = json["clans_unlock_wave"].Int();

    /// <summary>Up to this wave, the bonus after a battle needs no advertisement.</summary>
    public readonly int noAdsWaves = json["no_ads_wave"].Int();

    public readonly int mapUnlockLevel = json["map_unlock_level"].Int();
    public readonly int healUnlockLevel = json["heal_unlock_level"].Int();
    public readonly int secondSlotUnlockWave = json["second_slot_wave"].Int();

    /// <summary>Battlefield units per second.</summary>
    public readonly float commandantSpeed = json["commandant_speed"].Float();

    public readonly MineBase mine = new(json["mine"]);
    public readonly HeartBase hearts = new(json["hearts"]);
    public readonly WallUnitCommonBase unitsCommon = new(json["unit_common"]);
    public readonly GoldForKillBase killGold = new(json["gold_for_kill"]);
    public readonly TrophyForKillBase killTrophy = new(json["trophy_for_kill"]);
    public readonly TowerBase tower = new(json["tower"]);
    public readonly WallBase wall = new(json["wall"]);
    public readonly FortuneWheelBase fortune = new(json["fortune_wheel"]);

    /// <summary>Seconds after leaving the game at which the player gets a reminder.</summary>
    public readonly long[] goneForALongTimeTimers = json["gone_for_a_long_time_timers"].Array(seconds => seconds.Long());

    public readonly WaveBase specialSecondWave = new(json["special_second_wave"]);

    /// <summary>Waves that, once won, unlock something that the game announces. The sixth entry is for artifacts.</summary>
    public readonly int[] announcements = json["announcements"].Array(wave => wave.Int());

    public readonly int[] bossWaves = json["boss_waves"].Array(wave => wave.Int());
}
