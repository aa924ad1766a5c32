namespace Tarrowind.GameCore.Ui.Alerts;

/// <param name="Currency">Crystals.</param>
/// <param name="HasOtherStuff">The bonus gives more than these.</param>
public readonly record struct BonusAlertContent(long Currency, bool HasOtherStuff);

/// <summary>A bonus has arrived.</summary>
public sealed class BonusAlert : Alert
{
    public BonusAlert(BonusAlertContent content)
    {
        (Icon, Title) = (Sprites.Icons.Gift, Texts.KrgcUiBonusTitle);
        BackAnswer = new Answer(Texts.KrgcUiBonusTake, null, ButtonLook.Go);
        Answers = [BackAnswer];
        var crystal = KRGC.Features.CoreDefaults().HardCurrencyIconPack.BigIcon;
        if (content.HasOtherStuff)
            Message = Texts.KrgcUiBonusOther;
        else
            Content = _ => new Row
            {
                Spacing = Theme.Gap,
                Children =
                [
                    new Picture(crystal) { Width = 40 },
                    new TextLine(Theme.Bright(20), Phrase.Words("+{0}", content.Currency)),
                ],
            };
    }
}

/// <summary>A bonus has arrived that only shows after a restart.</summary>
public sealed class BonusRestartAlert : Alert
{
    public BonusRestartAlert()
    {
        (Icon, Title, Message) = (Sprites.Icons.Gift, Texts.KrgcUiRestartTitle, Texts.KrgcUiRestartMessage);
        BackAnswer = new Answer(Texts.KrgcUiOk, null, ButtonLook.Go);
        Answers = [BackAnswer];
    }
}
