/*
 * Describes the drops that the drop system can show for the game's rewards. Each sealed class
 * fixes its type, its range of item counts and its spacing, and leaves the caller to give the
 * place and, except for field gold, an optional camera. The shared base adds the game's tag and
 * exposes the type.
 */
using System.Numerics;
using Tarrowind.Engine.Drawing;
using Tarrowind.GameCore.Features.DropItemSystem;

namespace Tarrowind.Bulwarth.UI.Drops;

/// <summary>Those with UI come from a button or card, the others out of the world. They may have counters of their own.</summary>
public enum GameDropItemType
{
    SoftCurrency = 0,
    HardCurrency = 1,
    Perk = 2,
    /// <summary>
    /// From here on, each value is its counterpart from the world plus 3: HardCurrency is 1,
    /// HardCurrencyUI is 4.
    /// </summary>
    SoftCurrencyUI = 3,
    HardCurrencyUI = 4,
    PerkUI = 5,
}

/// <summary>Something that the player wins in the game.</summary>
public abstract class GameDropItemData(
    GameDropItemType itemType, Vector2 globalPos, Camera? targetCamera, float separationRadius, float pauseBetweenItems)
    : DropItemData(GameTag, globalPos, targetCamera, separationRadius, pauseBetweenItems)
{
    public const string GameTag = "game";

    /// <summary>
    /// Field gold reports SoftCurrency too, so this value alone doesn't tell it from other gold.
    /// </summary>
    public GameDropItemType DropType => itemType;
}

public sealed class SoftCurrencyGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.SoftCurrency, globalPos, targetCamera, 0, -1)
{
    /// <summary>
    /// Counts items, not currency: none of these classes takes an amount.
    /// </summary>
    public override int MinItemsCount => 5;

    public override int MaxItemsCount => 10;
}

/// <summary>Gold from the field of a battle: a few coins, quickly, as there is more to do.</summary>
public sealed class FieldGoldGameDropItemData(Vector2 globalPos)
    : GameDropItemData(GameDropItemType.SoftCurrency, globalPos, null, separationRadius: 14, pauseBetweenItems: 0.04f)
{
    public override int MinItemsCount => 3;

    public override int MaxItemsCount => 4;
}

public sealed class HardCurrencyGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.HardCurrency, globalPos, targetCamera, 0, -1)
{
    public override int MinItemsCount => 1;

    public override int MaxItemsCount => 5;
}

public sealed class PerkGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.Perk, globalPos, targetCamera, 0, -1)
{
    public override int MinItemsCount => 1;

    /// <summary>
    /// Equal bounds: a perk is a single item.
    /// </summary>
    public override int MaxItemsCount => 1;
}

/// <summary>
/// Differs from SoftCurrencyGameDropItemData only in its type; the counts are repeated, so a change
/// to one leaves the other as it was.
/// </summary>
public sealed class SoftCurrencyUIGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.SoftCurrencyUI, globalPos, targetCamera, 0, -1)
{
    public override int MinItemsCount => 5;

    public override int MaxItemsCount => 10;
}

/// <summary>
/// Shows 5 to 10 items, where the same currency out of the world shows 1 to 5.
/// </summary>
public sealed class HardCurrencyUIGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.HardCurrencyUI, globalPos, targetCamera, 0, -1)
{
    public override int MinItemsCount => 5;

    public override int MaxItemsCount => 10;
}

/// <summary>
/// One item, like the perk out of the world; only the type differs.
/// </summary>
public sealed class PerkUIGameDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : GameDropItemData(GameDropItemType.PerkUI, globalPos, targetCamera, 0, -1)
{
    public override int MinItemsCount => 1;

    public override int MaxItemsCount => 1;
}
