namespace Tarrowind.GameCore.Configurations;

/// <summary>The same picture in a large and a small version.</summary>
public sealed record SpritePack(SpriteId BigIcon, SpriteId SmallIcon);

/// <summary>A subscriber's icon. The outlined one is shown beside names in the chat.</summary>
public sealed record SubscriptionSpritePack(string subscriptionId, SpriteId simpleSprite, SpriteId outlinedSprite);

public sealed class SubscriptionSpritesContainer(params SubscriptionSpritePack[] sprites)
{
    /// <summary>Null if this subscription has no icon.</summary>
    public SubscriptionSpritePack? this[string? subscriptionId] =>
        Array.Find(sprites, pack => pack.subscriptionId == subscriptionId);
}
