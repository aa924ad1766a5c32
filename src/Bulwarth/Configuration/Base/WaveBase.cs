namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>One battle: its enemies, rewards and tasks.</summary>
public sealed class WaveBase(ConfigNode json) : BaseEntity(json)
{
    public readonly UnitSetBase[] sets = json["sets"].Array(set => new UnitSetBase(set));
    public readonly WaveRewardBase winReward = WaveRewardBase.Read(json["win_reward"]);
    public readonly WaveRewardBase looseReward = WaveRewardBase.Read(json["loose_reward"]);
    public readonly WaveTaskBase tasks = new(json["tasks"]);
}

/// <summary>Enemies that come together. A kind occurs once in a set.</summary>
public sealed class UnitSetBase(ConfigNode json)
{
    public readonly int index = json["index"].Int();

    /// <summary>Seconds after the previous set.</summary>
    public readonly float time = json["time"].Float();

    /// <summary>Seconds between two enemies of the set. Without a gap they all come at once.</summary>
    public readonly float gap = json["gap"].Float(0);

    /// <summary>How many enemies of each kind come.</summary>
    public readonly Dictionary<int, int> units = json["units"].Table("id", row => row["amount"].Int());

    /// <summary>Health and damage per second of each enemy, by kind.</summary>
    public readonly Dictionary<int, float> health = json["units"].Table("id", row => row["health"].Float()),
        dps = json["units"].Table("id", row => row["dps"].Float());
}

public sealed class WaveRewardBase
{
    public double money { get; init; }

    /// <summary>Extra gold, usually for watching an advertisement.</summary>
    public double bonusMoney { get; init; }

    public double crystals { get; init; }

    /// <summary>Skill points.</summary>
    public int tokens { get; init; }

    /// <summary>The crystals come with this probability.</summary>
    public float crystalProb { get; init; }

    public int boosterAmount { get; init; }

    /// <summary>All 0 for a wave without a reward.</summary>
    public static WaveRewardBase Read(ConfigNode json) => !json.Exists ? new WaveRewardBase() : new WaveRewardBase
    {
        money = json["money"].Double(),
        bonusMoney = json["bonus_money"].Double(),
        crystals = json["crystal"].Double(),
        tokens = json["token"].Int(),
        crystalProb = json["crystal_prob"].Float(0),
        boosterAmount = json["booster_amount"].Int(0),
    };
}

/// <summary>The wave's tasks. Failing one loses the battle.</summary>
public sealed class WaveTaskBase(ConfigNode json)
{
    public readonly int takeCoinsCount = json["take_coins_count"].Int(0);
    public readonly int takeTrophyCount = json["take_trophy_count"].Int(0);
    public readonly bool dontThrowItems = json["dont_throw_items"].Bool(false);
    public readonly bool useOneHand = json["use_one_hand"].Bool(false);
    public readonly int noDelaysNeedCount = json["no_delays_need_count"].Int(0);
    public readonly bool avoidYellow = json["avoid_yellow"].Bool(false);
    public readonly int maxYellow = json["max_yellow"].Int(0);
    public readonly bool avoidRed = json["avoid_red"].Bool(false);
    public readonly int maxRed = json["max_red"].Int(0);

    /// <summary>How many seconds towers may be broken in total.</summary>
    public readonly long repairTowersTime = json["repair_towers_time"].Long(0);

    public bool HasSomething => takeCoinsCount >= 1 || takeTrophyCount >= 1 || dontThrowItems || useOneHand
        || noDelaysNeedCount >= 1 || avoidYellow || avoidRed || maxYellow >= 1 || maxRed >= 1 || repairTowersTime > 0;
}
