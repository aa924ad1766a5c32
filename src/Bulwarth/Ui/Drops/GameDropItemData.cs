namespace Tarrowind.Bulwarth.UI.Drops;

public enum GameDropItemType
{
    SoftCurrency = 0,
    HardCurrency = 1,
    Perk = 2,

    /// <summary>Looks like <see cref="SoftCurrency"/>, but flies to a screen's own counter.</summary>
    SoftCurrencyUI = 3,
    HardCurrencyUI = 4,
    PerkUI = 5,
}

/// <summary>A reward that flies to its counter, in one or more pieces.</summary>
/// <inheritdoc cref="BaseDropItemData(Vector2, Camera?, float, float)"/>
/// <param name="maxItems">Upper limit of the number of pieces. Exclusive, unless it equals the minimum.</param>
public abstract class GameDropItemData(
    GameDropItemType itemType, Vector2 globalPos, Camera? targetCamera,
    float separationRadius = 0, float pauseBetweenItems = -1, int minItems = 1, int maxItems = 1)
    : DropItemData(GameTag, globalPos, targetCamera, separationRadius, pauseBetweenItems)
{
    public const string GameTag = "game";

    public GameDropItemType DropType => itemType;

    public override int MinItemsCount => minItems;

    public override int MaxItemsCount => maxItems;
}

public sealed class SoftCurrencyGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.SoftCurrency, globalPos, targetCamera, minItems: 5, maxItems: 10);

/// <summary>Gold from the battlefield: a few coins, quickly, as the player is busy.</summary>
public sealed class FieldGoldGameDropItemData(Vector2 globalPos)
    : GameDropItemData(GameDropItemType.SoftCurrency, globalPos, null, 14, 0.04f, minItems: 3, maxItems: 4);

public sealed class HardCurrencyGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.HardCurrency, globalPos, targetCamera, minItems: 1, maxItems: 5);

public sealed class PerkGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.Perk, globalPos, targetCamera);

public sealed class SoftCurrencyUIGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.SoftCurrencyUI, globalPos, targetCamera, minItems: 5, maxItems: 10);

public sealed class HardCurrencyUIGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.HardCurrencyUI, globalPos, targetCamera, minItems: 5, maxItems: 10);

public sealed class PerkUIGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.PerkUI, globalPos, targetCamera);
