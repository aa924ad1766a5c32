/*
 * Builds two alerts about bonuses: one shows what the player received, the other announces a
 * restart. The first merges crystals and other gifts into one list, then sets either a plain
 * message or a row of pictures, never both. Each has a single button without a callback, which is
 * also the back answer, so pressing it only closes the alert.
 */
namespace Tarrowind.GameCore.Ui.Alerts;

/// <param name="Currency">Number of crystals.</param>
/// <param name="HasOtherStuff">Whether the bonus contains anything else.</param>
public readonly record struct BonusAlertContent(long Currency, bool HasOtherStuff)
{
    /// <summary>
    /// The backing field is null in a default struct or when the initializer is omitted. The getter
    /// turns that into an empty list, so the spreads in the alert need no null check.
    /// </summary>
    public IReadOnlyList<BonusGift> Gifts { get => field ?? []; init; }
}

/// <summary>Something other than crystals that a bonus contains.</summary>
public readonly record struct BonusGift(SpriteId Picture, long Amount, Phrase Name);

/// <summary>Shows what a bonus has brought.</summary>
public sealed class BonusAlert : Alert
{
    public BonusAlert(BonusAlertContent content)
    {
        Icon = Sprites.Icons.Gift;
        Title = Texts.KrgcUiBonusTitle;
        BackAnswer = new AlertButton(Texts.KrgcUiBonusTake, null, ButtonLook.Go);
        Answers = [BackAnswer];
        var crystals = new BonusGift(KRGC.Features.CoreDefaults().HardCurrencyIconPack.BigIcon,
            content.Currency, Texts.OfCrystals.For(content.Currency));
        // Crystals come first, and only if there are some: 50 crystals and two gifts give three
        // entries, while 0 crystals and no gifts give none and lead to the text message.
        BonusGift[] gifts = content.Currency > 0 ? [crystals, .. content.Gifts] : [.. content.Gifts];
        if (gifts.Length == 0)
            Message = Texts.KrgcUiBonusOther;
        else
            Content = _ => new Row { Spacing = Theme.WideGap, Children = [.. gifts.Select(Show)] };
    }

    private static Column Show(BonusGift gift) => new()
    {
        Children =
        [
            new Picture(gift.Picture) { Width = 40 },
            new TextLine(Theme.Bright(20), Phrase.Words("+{0}", gift.Amount)),
            new TextLine(Theme.Text with { Color = Theme.Ink }, gift.Name) { MaxWidth = 90 },
        ],
    };
}

/// <summary>Announces a bonus that the player can't see before a restart.</summary>
public sealed class BonusRestartAlert : Alert
{
    public BonusRestartAlert()
    {
        Icon = Sprites.Icons.Gift;
        Title = Texts.KrgcUiRestartTitle;
        Message = Texts.KrgcUiRestartMessage;
        BackAnswer = new AlertButton(Texts.KrgcUiOk, null, ButtonLook.Go);
        Answers = [BackAnswer];
    }
}
