namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>One segment of the wheel of fortune.</summary>
public sealed class OutcomeBase(ConfigNode json) : BaseEntity(json)
{
    /// <summary>Weight in the draw: at first, after the player has won an extra spin, and after two or more.</summary>
    public readonly float baseProb = json["base_p"].Float(),
        respinProb = json["respin_p"].Float(),
        rerespinProb = json["rerespin_p"].Float();

    public readonly string name = json["name"].Text();
    public readonly FortuneRewardBase reward = new(json["reward"].Record());
}

public sealed class FortuneRewardBase
{
    public readonly double crystals;
    public readonly int spins;
    public readonly int boosters;

    /// <summary>Seconds.</summary>
    public readonly long immortalTime;

    public readonly int artifactsAmount;
    public readonly int artifactRarity;
    public readonly TypeReward type;

    public FortuneRewardBase(ConfigNode json)
    {
        crystals = json["crystals"].Double(0);
        spins = json["spins"].Int(0);
        boosters = json["boosters"].Int(0);
        immortalTime = json["immortal_time"].Long(0);
        artifactsAmount = json["artifacts"].Int(0);
        artifactRarity = json["rarity"].Int(0);
        type = spins > 0 ? TypeReward.ExtraSpin
            : boosters > 0 ? TypeReward.Booster
            : immortalTime > 0 ? TypeReward.Immortality
            : artifactsAmount >= 1 ? TypeReward.Artifact
            : TypeReward.Crystals;
    }

    public enum TypeReward
    {
        Crystals = 0,
        ExtraSpin = 1,
        Booster = 2,
        Immortality = 3,
        Artifact = 4,
    }

    /// <summary>Chosen each time the reward is given, as is <see cref="ArtifactId"/>.</summary>
    public BoosterType BoosterType { get; set; }

    public int ArtifactId { get; set; }
}
