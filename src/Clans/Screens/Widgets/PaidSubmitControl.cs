namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>The bottom bar of a form that costs crystals: the player's balance, and the button with the price.</summary>
public abstract class PaidSubmitControl : Row
{
    private readonly ClansContext context;
    private readonly Plate balance;

    /// <param name="caption">The text before the button.</param>
    /// <param name="price">In crystals.</param>
    /// <param name="submit">Called only when the player can pay.</param>
    protected PaidSubmitControl(ClansContext context, Phrase caption, PDouble price, Action submit)
    {
        this.context = context;
        var game = context.State.Game;
        var crystal = context.Settings.hardCurPack.BigIcon;
        Background = Sprites.Kit.Well;
        Padding = new Insets(14, 0, 9, 0);
        Spacing = 10;
        Children =
        [
            new Label(Texts.ClansUiBalance) { Style = Theme.Note with { Size = 11 } },
            balance = new Plate(crystal),
            Middle,
            new Label(caption) { Style = Theme.Heading with { Size = 16 } },
            SubmitButton = new PriceButton(crystal, ButtonLook.BuyWithCrystals, () => context.IfAffordable(price, submit))
            {
                Size = new Vector2(136, 46), Price = game.AmountToPrettyString(price.Value),
            },
        ];
    }

    public PriceButton SubmitButton { get; }

    /// <summary>Free space for another button of the form.</summary>
    public Row Middle { get; } = new() { FlexibleWidth = 1 };

    public bool ButtonActive
    {
        get => SubmitButton.Interactable;
        set => SubmitButton.Interactable = value;
    }

    protected override void OnEnabled() => balance.Amount = context.State.Game.CurrencyAmount;
}

public sealed class ClanEditSubmitControl(ClansContext context, bool isClanCreate, Action submit) : PaidSubmitControl(
    context, isClanCreate ? Texts.ClansCreate : Texts.ClansSave,
    isClanCreate ? context.Core.Params.createClanCost : context.Core.Params.updateClanCost, submit);

public sealed class ProfileCompleteEditSubmitControl(ClansContext context, Action submit)
    : PaidSubmitControl(context, Texts.ClansSave, context.Core.Params.updatePlayerCost, submit);
