using Tarrowind.GameCore.Configurations;

namespace Tarrowind.GameCore.Features.CoreDefaults;

/// <summary>The game's icons, as shown by the framework and the clans.</summary>
public sealed record CoreDefaultsFeatureConfig
{
    public SpritePack SoftCurrencyIconPack { get; init; } = new(Sprites.Icons.Gold, Sprites.Icons.Gold);

    public SpritePack HardCurrencyIconPack { get; init; } = new(Sprites.Icons.Crystal, Sprites.Icons.Crystal);

    public SpritePack ScoreIconPack { get; init; } = new(Sprites.Icons.Trophy, Sprites.Icons.Trophy);

    /// <summary>Icons of subscribers, by the subscription's id in the store.</summary>
    public SubscriptionSpritesContainer SubscriptionSprites { get; init; } =
        new(new SubscriptionSpritePack("subscription_month", Sprites.Icons.Star, Sprites.Icons.Star));
}
