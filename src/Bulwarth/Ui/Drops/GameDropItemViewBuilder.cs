using Tarrowind.GameCore.Features.CoreDefaults;

namespace Tarrowind.Bulwarth.UI.Drops;

/// <summary>Knows what the things look like that are won in the game.</summary>
public sealed class GameDropItemViewBuilder : DropItemViewBuilder
{
    public override string DropTag => GameDropItemData.GameTag;

    private static CoreDefaultsFeature Defaults => KRGC.Features.CoreDefaults();

    protected override SpriteId TakeSprite(DropItemData itemData) => itemData switch
    {
        FieldGoldGameDropItemData => Sprites.Battle.Loot.Coin,
        GameDropItemData { DropType: GameDropItemType.SoftCurrency or GameDropItemType.SoftCurrencyUI } =>
            Defaults.SoftCurrencyIconPack.BigIcon,
        GameDropItemData { DropType: GameDropItemType.HardCurrency or GameDropItemType.HardCurrencyUI } =>
            Defaults.HardCurrencyIconPack.SmallIcon,
        GameDropItemData => Sprites.Icons.Skill,
        _ => default,
    };
}
