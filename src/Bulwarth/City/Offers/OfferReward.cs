/*
 * Turns a reward into the items that the offer screen shows, in a fixed order: crystals, lives,
 * gold, boosters, artifacts. Kinds that the reward lacks are left out, so the number of items
 * varies, and the layout of the screen depends on it. In is an iterator: nothing is worked out
 * until it is enumerated, and a second enumeration works everything out again.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>One item of an offer.</summary>
/// <param name="Description">Empty for what needs no explaining.</param>
public sealed record OfferReward(SpriteId Icon, Color Color, Phrase Name, Phrase Amount, Phrase Description = default)
{
    /// <summary>Whether the item doubles something for a whole battle.</summary>
    public bool Doubles { get; init; }

    /// <summary>The rarity of an artifact.</summary>
    public int Stars { get; init; }

    public static IEnumerable<OfferReward> In(RewardBase reward, ShoppingManager shopping, GameConfiguration config)
    {
        if (reward.crystals > 0)
        {
            yield return new(Sprites.Wares.Large.Crystal, Color.Hex(0xB98CF0), Texts.Crystals,
                AmountUtils.ToPrettyString(reward.crystals));
        }

        if (reward.immortalTime >= 1)
        {
            yield return new(Sprites.Wares.Large.Heart, Color.Hex(0xFFA9B2), Texts.Lives,
                Texts.MinutesShort(reward.immortalTime), Texts.RewardInfiniteLives(reward.immortalTime));
        }

        // The factor counts in waves of gold, so the amount shown depends on the player's
        // progress: if a wave is worth 200, a factor of 5 shows 1000.
        if (reward.goldFactor > 0)
        {
            yield return new(Sprites.Wares.Large.Gold, Tile.Orange, Texts.Gold,
                AmountUtils.ToPrettyString(shopping.CalculateGoldWave() * reward.goldFactor));
        }

        foreach (var entry in reward.boosters)
        {
            var booster = (BoosterType)entry.id;
            yield return new(BoosterViewConfig.Large(booster), BoosterViewConfig.Color(booster),
                BoosterViewConfig.Name(booster), $"+{entry.count}", BoosterViewConfig.Description(booster))
            {
                Doubles = BoosterShop.Permanent.Contains(booster),
            };
        }

        // OfType below also drops nulls, so an id for which GetById returns null gets no item.
        var artifacts = reward.artifacts.Select(entry => config.collections.artifacts.GetById(entry.id));
        foreach (var artifact in artifacts.OfType<ArtifactBase>())
        {
            // An artifact has no amount; its stars take that place on the card.
            yield return new(ArtifactViewConfig.Sprite(artifact)!.Value, ArtifactViewConfig.Color(artifact.rarity),
                ArtifactViewConfig.Name(artifact), default, ArtifactViewConfig.Effects(artifact, config))
            {
                Stars = artifact.rarity,
            };
        }
    }
}
