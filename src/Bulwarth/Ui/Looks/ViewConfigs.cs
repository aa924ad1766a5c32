/*
 * Turns the ids of boosters, offers, fortune rewards and shop items into pictures, colours and
 * texts, with one stateless class for each kind. The fallbacks differ: a nullable sprite is null
 * for an unknown id, other sprites and phrases take their default value, and colours and offers
 * take the look of the last arm. Artifact rewards borrow their colour from ArtifactViewConfig, so
 * a rarity has the same colour in both places. Where a class has a method called Color, the colour
 * type is written out in full, because the short name would mean the method.
 */
namespace Tarrowind.Bulwarth.Configuration.View;

// Pictures, colours and texts for the ids in the configuration.

public static class BoosterViewConfig
{
    /// <summary>
    /// An unlisted booster gives null here but the default id in Large, so only this method lets a
    /// caller test for a missing picture with a null check.
    /// </summary>
    public static SpriteId? Sprite(BoosterType booster) => booster switch
    {
        BoosterType.SuperSpeed => Sprites.Battle.Boosters.Speed,
        BoosterType.SuperDamage => Sprites.Battle.Boosters.Damage,
        BoosterType.SuperProduction => Sprites.Battle.Boosters.Production,
        BoosterType.MagicWand => Sprites.Battle.Boosters.MagicWand,
        BoosterType.Hurricane => Sprites.Battle.Boosters.Hurricane,
        _ => null,
    };

    /// <summary>The booster's picture in 72 units, for screens that show it large.</summary>
    public static SpriteId Large(BoosterType booster) => booster switch
    {
        BoosterType.SuperSpeed => Sprites.Wares.Large.Speed,
        BoosterType.SuperDamage => Sprites.Wares.Large.Damage,
        BoosterType.SuperProduction => Sprites.Wares.Large.Production,
        BoosterType.MagicWand => Sprites.Wares.Large.MagicWand,
        BoosterType.Hurricane => Sprites.Wares.Large.Hurricane,
        _ => default,
    };

    /// <summary>The colour behind the booster's picture.</summary>
    public static Color Color(BoosterType booster) => Engine.Drawing.Color.Hex(booster switch
    {
        BoosterType.SuperSpeed => 0x3E9BD8,
        BoosterType.SuperDamage => 0xD8583B,
        BoosterType.SuperProduction => 0x4FA65A,
        BoosterType.MagicWand => 0x8A5CD8,
        _ => 0x2F9C95,
    });

    /// <summary>
    /// Name and Description each take one half of the pair from Words.
    /// </summary>
    public static Phrase Name(BoosterType booster) => Words(booster).Name;

    public static Phrase Description(BoosterType booster) => Words(booster).Description;

    /// <summary>
    /// Both texts of a booster stand in one arm, so they are added together. An unlisted booster
    /// gives two default phrases.
    /// </summary>
    private static (Phrase Name, Phrase Description) Words(BoosterType booster) => booster switch
    {
        BoosterType.SuperSpeed => (Texts.BoosterSpeed, Texts.BoosterSpeedDesc),
        BoosterType.SuperDamage => (Texts.BoosterDamage, Texts.BoosterDamageDesc),
        BoosterType.SuperProduction => (Texts.BoosterProduction, Texts.BoosterProductionDesc),
        BoosterType.MagicWand => (Texts.BoosterMagic, Texts.BoosterMagicDesc),
        BoosterType.Hurricane => (Texts.BoosterHurricane, Texts.BoosterHurricaneDesc),
        _ => default,
    };
}

/// <summary>
/// Index 5 is the only look that depends on progress: with newestCastle 3 it shows the third
/// castle, and with any other number, such as 1 or 4, the second. An index outside 1 to 5 gets the
/// treasure.
/// </summary>
public static class OfferViewConfig
{
    /// <summary>Picture and colour of the offer's button in the town, chosen by the offer's "image_icon".</summary>
    /// <param name="newestCastle">The furthest castle that is open.</param>
    public static (SpriteId Picture, Color Color) Look(OffersBase offer, int newestCastle) => offer.mainImageIndex switch
    {
        1 => (Sprites.City.Offers.Recruit, Color.Hex(0x2F9C95)),
        2 => (Sprites.City.Offers.Comeback, Color.Hex(0x4FA65A)),
        3 => (Sprites.City.Offers.Defence, Color.Hex(0x3E9BD8)),
        4 => (Sprites.City.Offers.Boosters, Color.Hex(0x8A5CD8)),
        5 => (newestCastle == 3 ? Sprites.Map.Castle3 : Sprites.Map.Castle2, Color.Hex(0xE08A3C)),
        _ => (Sprites.City.Offers.Treasure, Color.Hex(0x7C5BD0)),
    };
}

/// <summary>
/// Sprite and Color both switch on the reward's type, but Color needs the whole reward, as an
/// artifact's colour also depends on its rarity.
/// </summary>
public static class FortuneOutcomeViewConfig
{
    /// <summary>
    /// The type alone decides, so all boosters share the bolt and all artifacts the chest. For an
    /// unlisted type this is null, although Color still returns a colour by rarity.
    /// </summary>
    public static SpriteId? Sprite(FortuneRewardBase.TypeReward reward) => reward switch
    {
        FortuneRewardBase.TypeReward.Crystals => Sprites.Icons.Crystal,
        FortuneRewardBase.TypeReward.ExtraSpin => Sprites.Icons.Wheel,
        FortuneRewardBase.TypeReward.Booster => Sprites.Icons.Bolt,
        FortuneRewardBase.TypeReward.Immortality => Sprites.Icons.Heart,
        FortuneRewardBase.TypeReward.Artifact => Sprites.Icons.Chest,
        _ => null,
    };

    /// <summary>The colour behind the reward's picture.</summary>
    public static Color Color(FortuneRewardBase reward) => reward.type switch
    {
        FortuneRewardBase.TypeReward.Crystals => Engine.Drawing.Color.Hex(0xB98CF0),
        FortuneRewardBase.TypeReward.ExtraSpin => Engine.Drawing.Color.Hex(0xFFD27A),
        FortuneRewardBase.TypeReward.Booster => Tile.Blue,
        FortuneRewardBase.TypeReward.Immortality => Engine.Drawing.Color.Hex(0xFFA9B2),
        _ => ArtifactViewConfig.Color(reward.artifactRarity),
    };
}

/// <summary>
/// The arms match bare numbers: 1 to 3 are gold, 4 to 7 crystals and 8 the crest. If the ids of the
/// shop change, these must change with them, or an item shows the picture of another.
/// </summary>
public static class StoreItemViewConfig
{
    /// <param name="item">The id of a shop item.</param>
    public static SpriteId? Sprite(int item) => item switch
    {
        1 => Sprites.Wares.Gold1,
        2 => Sprites.Wares.Gold2,
        3 => Sprites.Wares.Gold3,
        4 => Sprites.Wares.Crystals1,
        5 => Sprites.Wares.Crystals2,
        6 => Sprites.Wares.Crystals3,
        7 => Sprites.Wares.Crystals4,
        8 => Sprites.Store.Crest,
        _ => null,
    };
}
