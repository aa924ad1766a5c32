namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>One kind of thing in a battle's reward.</summary>
public readonly record struct RewardPart(SpriteId Picture, double Amount, Phrase Name)
{
    /// <summary>The money that flies to a counter; null for everything else.</summary>
    public GameDropItemType? Money { get; init; }

    /// <summary>Whether the player rarely gets this.</summary>
    public bool IsSpecial { get; init; }

    /// <summary>Whether the player has turned this part down.</summary>
    public bool IsLost { get; init; }

    public static RewardPart[] Free(in BattleReward reward) =>
    [
        new(Sprites.Icons.Gold, reward.money, Texts.BattleRewardGold) { Money = GameDropItemType.SoftCurrency },
        new(Sprites.Icons.Skill, reward.tokens, Texts.BattleRewardTokens),
        new(Sprites.Icons.Sack, reward.moneyFromField, Texts.BattleRewardFieldGold) { Money = GameDropItemType.SoftCurrency },
        new(BoosterViewConfig.Sprite(reward.boosterType) ?? default, reward.boosterAmount,
            BoosterViewConfig.Name(reward.boosterType)) { IsSpecial = true },
    ];

    public static RewardPart[] Bonus(in BattleReward reward, bool isLost) =>
    [
        new(Sprites.Icons.GoldHeap, reward.bonusMoney, Texts.BattleRewardBonusGold)
        {
            Money = GameDropItemType.SoftCurrency, IsLost = isLost,
        },
        new(Sprites.Icons.Crystal, reward.crystals, Texts.BattleRewardCrystals)
        {
            Money = GameDropItemType.HardCurrency, IsLost = isLost,
        },
    ];
}
