/*
 * Picks the sprite of each flying reward: currencies take their icons from the game's default
 * settings, which are fetched once on creation, while battlefield coins and everything else use
 * fixed sprites.
 */
using Tarrowind.GameCore.Features.CoreDefaults;

namespace Tarrowind.Bulwarth.UI.Drops;

/// <summary>Chooses the pictures of the rewards that fly to their counters.</summary>
public sealed class GameDropItemViewBuilder : DropItemViewBuilder
{
    private CoreDefaultsFeature defaults = null!;

    public override string DropTag => GameDropItemData.GameTag;

    protected override void OnCreated()
    {
        base.OnCreated();
        defaults = KRGC.Features.CoreDefaults();
    }

    /// <summary>
    /// Battlefield gold also has the type SoftCurrency, so its arm must stay above the currency
    /// arm, or its coins would get the big icon.
    /// </summary>
    protected override SpriteId TakeSprite(DropItemData itemData) => itemData switch
    {
        FieldGoldGameDropItemData => Sprites.Battle.Loot.Coin,
        GameDropItemData { DropType: GameDropItemType.SoftCurrency or GameDropItemType.SoftCurrencyUI } =>
            defaults.SoftCurrencyIconPack.BigIcon,
        GameDropItemData { DropType: GameDropItemType.HardCurrency or GameDropItemType.HardCurrencyUI } =>
            defaults.HardCurrencyIconPack.SmallIcon,
        GameDropItemData => Sprites.Icons.Skill,
        _ => default,
    };
}
