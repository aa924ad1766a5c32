/*
 * Joins a row, its price buttons and its purchase effects into one entry of an upgrade list. Taps
 * on the buttons leave as the events Wanted and Refused, together with this item; nothing is
 * bought here. The owner does the buying, then calls ShowVisualSuccessPurchase for the effects and
 * UpdateViews for the new numbers.
 */
using System.Globalization;

namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>One upgrade in a list: its level, what the next step changes, and the buttons that buy it.</summary>
public sealed class UpgradeItemController : Column
{
    private const float TileSize = 50;

    private readonly UpgradeButton[] buttons;
    /// <summary>
    /// Each rolls one side of the row's change: the value now and the value after the next step.
    /// </summary>
    private readonly RollingNumber currValue, nextValue;
    private readonly Particles sparkles = new(Effects.Sparkles) { Position = new Vector2(TileSize / 2) };
    private readonly Picture gleam = new(Sprites.BattleButton.Gleam)
    {
        Anchor = Anchor.Left, Scale = new Vector2(1.4f), Active = false,
    };

    public UpgradeItemController(UpgradeType upgradeType)
    {
        UpgradeType = upgradeType;
        ExpandWidth = true;
        var (sprite, color) = UpgradeViewConfig.Picture(upgradeType);
        // One button per currency, in the order of the enum's values. GoldButton and TokenButton
        // use a currency's number as the index, so the values must run from 0 without gaps.
        buttons =
            [.. Enum.GetValues<Currency>().Select(currency => new UpgradeButton(currency, () => Wanted?.Invoke(this, currency)))];
        foreach (var button in buttons)
            button.Refused += () => Refused?.Invoke(this, button);
        Row = Add(new UpgradeRow(new Tile(sprite, color, TileSize) { Children = [sparkles] })
        {
            // Four of them fit on the screen.
            Height = 64, Title = UpgradeViewConfig.Description(upgradeType), Prices = buttons,
        });
        // Each callback replaces its own half of the pair and keeps the other, so the two numbers
        // can roll independently. Row has to be set before this.
        currValue = new RollingNumber(this, number => Row.Change = (Say(number), Row.Change.After));
        nextValue = new RollingNumber(this, number => Row.Change = (Row.Change.Before, Say(number)));
        // Lies over the row without taking a place in the column, and clips the gleam where it
        // starts and ends outside the row.
        Add(new Widget
        {
            Floating = true, Anchor = Anchor.Fill, Margins = new Insets(1, 1, 1, 4), Clips = true, Children = [gleam],
        });
    }

    /// <summary>Raised when the player taps a price that they can pay.</summary>
    public event Action<UpgradeItemController, Currency>? Wanted;

    /// <summary>Raised when the player taps a price that they can't pay.</summary>
    public event Action<UpgradeItemController, UpgradeButton>? Refused;

    public UpgradeType UpgradeType { get; }

    public UpgradeButton GoldButton => buttons[(int)Currency.Gold];

    public UpgradeButton TokenButton => buttons[(int)Currency.SkillPoints];

    public UpgradeRow Row { get; }

    public void UpdateViews(UpgradeShop shop)
    {
        // Counted from 0 in the shop but from 1 on the screen.
        var level = shop.GetUpgradeLevel(UpgradeType);
        Row.Picture.Level = Texts.LevelShort(level + 1);
        Row.IsDone = !shop.CanBuyUpgrade(UpgradeType);
        // Without a strength the level itself is shown: at level 2 the change reads from 3 to 4.
        currValue.Value = shop.Strength(UpgradeType) ?? level + 1;
        nextValue.Value = shop.Strength(UpgradeType, more: 1) ?? level + 2;
        foreach (var button in buttons)
            button.Show(UpgradeType, shop);
    }

    public void ShowVisualSuccessPurchase()
    {
        const float Glance = 0.4f;

        var picture = Row.Picture;
        // A quick second purchase can interrupt the first effect halfway, so the scale is put back
        // before it grows again.
        picture.KillTweens();
        picture.Scale = Vector2.One;
        picture.Sequence().Then(picture.ScaleTo(1.3f, 0.07f)).Pause(0.02f).Then(picture.ScaleTo(1, 0.28f));
        sparkles.Play();

        gleam.KillTweens();
        gleam.Active = true;
        // Starts beyond the left edge and slides out past the right one, then is hidden until the
        // next purchase.
        gleam.Position = new Vector2(-gleam.Width * 2, 0);
        gleam.SlideToX(Width + gleam.Width, Glance).With(Ease.InOutSine).OnEnd(() => gleam.Active = false);
    }

    /// <summary>
    /// Strengths of Production, TowerHeal and critical hits are fractions: 0.25 becomes +25% for
    /// Production, and 0.125 becomes 12.5% for a critical hit. Production and TowerHeal are rounded
    /// to whole percents, while the critical hit keeps a tenth below 100.
    /// </summary>
    private Phrase Say(double number) => UpgradeType switch
    {
        UpgradeType.Archer or UpgradeType.Thrower or UpgradeType.Magician => Written(number),
        UpgradeType.Wall => Texts.LevelShort((int)Math.Round(number)),
        UpgradeType.AddUnitsDmg => $"+{Written(number)}",
        UpgradeType.Production or UpgradeType.TowerHeal => $"+{Math.Round(number * 100)}%",
        // The chance of a critical hit.
        _ => $"{Written(number * 100)}%",
    };

    /// <summary>Tenths matter only in small numbers.</summary>
    private static string Written(double number) =>
        number.ToString(number < 100 ? "0.#" : "0", CultureInfo.InvariantCulture);
}
