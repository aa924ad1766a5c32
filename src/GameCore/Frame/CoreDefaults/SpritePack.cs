namespace Tarrowind.GameCore.Configurations;

/// <summary>The same thing drawn for large and for small places.</summary>
public sealed record SpritePack(SpriteId BigIcon, SpriteId SmallIcon);

/// <summary>The mark of a subscriber. The outlined one stands beside names in the chat.</summary>
public sealed record SubscriptionSpritePack(string subscriptionId, SpriteId simpleSprite, SpriteId outlinedSprite);

public sealed class SubscriptionSpritesContainer(params SubscriptionSpritePack[] sprites)
{
    /// <summary>Null when this subscription has no mark.</summary>
    public SubscriptionSpritePack? this[string? subscriptionId] =>
        Array.Find(sprites, pack => pack.subscriptionId == subscriptionId);
}
