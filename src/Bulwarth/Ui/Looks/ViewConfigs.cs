namespace Tarrowind.Bulwarth.Configuration.View;

// The pictures of what the configuration names by number. What has none is shown without.

public static class BoosterViewConfig
{
    public static SpriteId? Sprite(BoosterType booster) => booster switch
    {
        BoosterType.SuperSpeed => Sprites.Battle.Boosters.Speed,
        BoosterType.SuperDamage => Sprites.Battle.Boosters.Damage,
        BoosterType.SuperProduction => Sprites.Battle.Boosters.Production,
        BoosterType.MagicWand => Sprites.Battle.Boosters.MagicWand,
        BoosterType.Hurricane => Sprites.Battle.Boosters.Hurricane,
        _ => null,
    };
}

public static class FortuneOutcomeViewConfig
{
    public static SpriteId? Sprite(FortuneRewardBase.TypeReward reward) => reward switch
    {
        FortuneRewardBase.TypeReward.Crystals => Sprites.Icons.Crystal,
        FortuneRewardBase.TypeReward.ExtraSpin => Sprites.Icons.Wheel,
        FortuneRewardBase.TypeReward.Booster => Sprites.Icons.Bolt,
        FortuneRewardBase.TypeReward.Immortality => Sprites.Icons.Heart,
        FortuneRewardBase.TypeReward.Artifact => Sprites.Icons.Chest,
        _ => null,
    };
}

public static class StoreItemViewConfig
{
    /// <param name="item">The id of a shop item.</param>
    public static SpriteId? Sprite(int item) => item switch
    {
        1 => Sprites.Icons.Gold,
        2 => Sprites.Icons.GoldHeap,
        3 or 7 => Sprites.Icons.Chest,
        4 or 5 or 6 => Sprites.Icons.Crystal,
        8 => Sprites.Icons.Crown,
        _ => null,
    };
}
